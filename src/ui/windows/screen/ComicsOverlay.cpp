/*
 * Plays a zone's comic as an overlay. Load resets the state and preloads the zone's bundle;
 * LoadSlides then builds the slides for the way the screen is held, and ShowSlides brings them in
 * on one timeline that ends in OnSlidesShown. Without slides the same timeline runs, so whoever
 * waits is still told. A click or Continue leads to HideSlides, and a turn of the screen builds
 * the slides anew and resumes whichever of the two, showing or hiding, was under way.
 */
#include "ui/windows/screen/ComicsOverlay.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/Log.h"
#include "core/Juggler.h"
#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/BundleLibrary.h"
#include "game/library/texts/OverlayTexts.h"
#include "game/scenes/Music.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"
#include "ui/framework/WindowManager.h"

namespace ui {

using game::library::OverlayTexts;

COMPONENT(ComicsOverlay, Overlay, _animator, _slidesTransform, _continueBtn, _continueBtnGroup, _title)

ComicsOverlay& ShowComicsOverlay(int zoneId, ComicsOverlay::EComicsType type, core::Action onDone) {
    const char* name = "ComicsOverlay";
    const UiCanvas& layers = *UiCanvas::Instance();
    // An earlier comic may have been moved to the other layer, so both are searched.
    for (const engine::Object* layer : {&layers.UiUpperLayer(), &layers.WelcomeLayer()})
        if (engine::Object* last = layer->Find(name)) Destroy(last);
    auto& overlay = *layers.UpperPart(name).Get<ComicsOverlay>();
    if (WindowManager::Instance()->HasWindowOverScenes()) overlay.object.SetParent(layers.WelcomeLayer());
    // Load must come before Show, which chooses the music by the type that Load sets.
    overlay.Load(zoneId, type, std::move(onDone));
    overlay.Show();
    return overlay;
}

void ComicsOverlay::Created() {
    Overlay::Created();
    Hider().ChangeTargetColor({0x1c / 255.f, 0x32 / 255.f, 0x60 / 255.f, 1});  // that of what is behind the slides
    listening += WindowManager::Instance()->OnWindowOpeningEvent.Add(
        [this](auto&) { object.SetParent(UiCanvas::Instance()->WelcomeLayer()); });
}

// ---- What is shown

void ComicsOverlay::Load(int zoneId, EComicsType type, core::Action onShowDone) {
    _onContinueAction = {};
    _isHideSlidersState = false;
    _type = type;
    _animator->Evaluate();  // this frame's animations may have been played already
    _onShowDone = std::move(onShowDone);
    _zoneLibItem = game::library::ZoneLibrary::Instance()->GetItem(zoneId);
    SetByType();
    const auto bundle =
        _zoneLibItem ? game::library::BundleLibrary::Instance()->GetItem(_zoneLibItem->pictureMap) : nullptr;
    auto& assets = *game::assets::GameAssetsController::Instance();
    _factory = assets.GetAssetFactory(bundle.get());
    // Drops what an earlier Load was still waiting for, so its answers don't start this comic.
    _loading.clear();
    // Whoever waits for the comic isn't held up for want of it: the map's window tells of what has yet to come.
    if (!_factory || !(_factory->IsLoaded() || assets.HasBundle(*bundle))) return ShowSlides();
    // Both listeners stand before the preload begins, so an answer given at once is not missed.
    // After an error the comic runs without new slides.
    _loading += _factory->OnError([this] { ShowSlides(); });
    _loading += _factory->OnPreloadAllAssets([this] { LoadSlides(); });
    _factory->PreloadAllAssets();
}

void ComicsOverlay::SetByType() {
    const auto& texts = game::library::Texts<OverlayTexts>()->comics;
    _continueBtnGroup->SetOpacity(0);
    // Cleared before the unlocking below, which would otherwise let the still invisible button
    // catch touches. As Load comes through here, a lock has to be set after it.
    _haveCome = false;
    UnlockContinueButton();
    _continueBtn->SetText(texts.button);
    // A Loader has no button, so it is left to its owner to end it through Continue.
    _continueBtn->object.SetActive(_type != EComicsType::Loader);
    _title->object.SetActive(_type == EComicsType::NewZone && _zoneLibItem);
    if (_zoneLibItem) _title->SetText(texts.newLocation + _zoneLibItem->title + "!");
}

std::string ComicsOverlay::SlidesOf(int zoneOrder, bool isVertical) {
    // Order 3 held upright gives "ComicsSlides_v_3"; order 5 is not in the list and gets the
    // common "ComicsSlides_v".
    static constexpr int WithTheirOwn[] = {1, 2, 3, 4, 6, 7, 8};
    const std::string name = isVertical ? "ComicsSlides_v" : "ComicsSlides_h";
    return std::ranges::count(WithTheirOwn, zoneOrder) ? fmt::format("{}_{}", name, zoneOrder) : name;
}

void ComicsOverlay::LoadSlides() {
    const std::string name = SlidesOf(_zoneLibItem->order, ScreenWatcher::Instance()->IsVertical());
    // None if newer tables have given the zone another order than its bundle knows.
    _slides = _factory->InstantiateObject(name, &*_slidesTransform, true);
    if (_slides)
        for (engine::Object* slide : _slides->Children()) {
            _animators.push_back(slide->Get<engine::Animator>());
            _animators.back()->Evaluate();
        }
    // The turn has killed the running timeline. If that was the hiding, it is started again here,
    // so that Hide() and a waiting _onContinueAction still come.
    if (_isHideSlidersState)
        HideSlides();
    else
        ShowSlides();
}

void ComicsOverlay::ReloadSlides() {
    if (!_slides) return;  // they come as the screen is held then
    // The timeline would go on to play animators of slides that are about to be destroyed, so it
    // is stopped and the list emptied first.
    _animTweener.Kill();
    _animators.clear();
    Destroy(_slides.Get());
    core::Juggler::InvokeAfterWaitFrame(
        this, [this] { LoadSlides(); }, 1);
}

// ---- How they come and go

void ComicsOverlay::ShowSlides() {
    // With three slides the background comes at 0.25, the slides at 0.5, 0.75 and 1.0, and the end
    // with the button's fade at 1.5. With none, the end is at 0.75.
    constexpr float Step = 0.25f, Rest = 0.5f;
    _animTweener.Kill();
    _played = 0;
    engine::Sequence timeline;
    float time = Step;
    timeline.InsertCall(time, [this] { _animator->Play("comixBgOn"); });
    for (size_t i = 0; i < _animators.size(); ++i) timeline.InsertCall(time += Step, [this] { PlayNextSlide(); });
    time += Rest;
    timeline.InsertCall(time, [this] { OnSlidesShown(); });
    if (_continueBtn->object.ActiveSelf())
        timeline.Insert(time, core::DOFadeDbg(_continueBtnGroup.Get(), "ComicsOverlay", 1, 0.5f));
    Play(timeline);
}

void ComicsOverlay::PlayNextSlide() {
    // Inactive slides are passed over within one call, so they leave no gap between the others;
    // calls left over at the end find nothing to play.
    while (_played < _animators.size()) {
        engine::Animator& slide = *_animators[_played++];
        if (slide.object.ActiveSelf()) return slide.Play("windowOn");
    }
}

void ComicsOverlay::OnSlidesShown() {
    _haveCome = true;
    // Applies a lock that was set while the slides were still coming.
    SetLocked(_isLocked);
    logs::Info("Comics ON PLay DONE");
    // Emptied before it is called: after a turn this method runs again, but the callback doesn't,
    // and one that loads a new comic can leave its own here.
    if (_onShowDone) std::exchange(_onShowDone, {})();
}

void ComicsOverlay::HideSlides() {
    _isHideSlidersState = true;
    logs::Info("Comics ON HideSlides");
    _animTweener.Kill();
    engine::Sequence timeline;
    timeline.InsertCall(0, [this] {
        for (auto& slide : _animators) slide->Play("windowOff");
    });
    // Hide() goes before the action, so that the map's music doesn't replace what a following
    // comic starts.
    timeline.InsertCall(0.1f, [this] {
        _animator->Play("comixBgOff");
        Hide();
        if (_onContinueAction) std::exchange(_onContinueAction, {})();  // may show the next comic in its place
    });
    Play(timeline);
}

void ComicsOverlay::Continue(core::Action onDone) {
    // Stored before the hiding starts, as the timeline takes it from there. A click on the button
    // hides the comic without setting one.
    _onContinueAction = std::move(onDone);
    HideSlides();
}

void ComicsOverlay::Show() {
    if (_type == EComicsType::NewZone) game::scenes::PlayMusic("win_theme_1_1");
    Overlay::Show();
}

void ComicsOverlay::Hide() {
    if (_type == EComicsType::NewZone) game::scenes::PlayMapMusic();
    Overlay::Hide();
}

// ---- Touches and turns

void ComicsOverlay::SetLocked(bool locked) {
    _isLocked = locked;
    _continueBtnGroup->SetCatchesInput(_haveCome && !locked);
}

void ComicsOverlay::AttachListeners() {
    listeners += _continueBtn->OnClick.Add([this](auto&) { HideSlides(); });
    listeners += ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { ReloadSlides(); });
}

}  // namespace ui

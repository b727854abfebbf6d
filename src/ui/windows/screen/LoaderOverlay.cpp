/*
 * Covers the screen with a curtain and takes it away again. The static calls lock or unlock the
 * window hider and pass on to the one instance, which runs two animations side by side: the fade
 * of its background and that of the hint. AfterBoth joins their ends. On closing this is what
 * brings onDone, on opening it switches the object off.
 */
#include "ui/windows/screen/LoaderOverlay.h"

#include <memory>

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/LevelTexts.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"
#include "ui/framework/WindowManager.h"

namespace ui {

COMPONENT(LoaderOverlay, Component, _hintOverlay, _loaderText, _bg, _verticalBG, _horizontalBG)

static constexpr float FADE_DURATION = 0.5f;

// ---- For everybody

LoaderOverlay& LoaderOverlay::Instance() {
    if (auto* there = InstanceOf<LoaderOverlay>::Current()) return *there;
    return *UiCanvas::Instance()->UpperPart("LoaderOverlay").Get<LoaderOverlay>();
}

void LoaderOverlay::CloseLoader(EType type, core::Action onDone) {
    WindowManager::Instance()->Hider().LockState();
    Instance().CloseAll(type, onDone);
}

void LoaderOverlay::CloseAtOnce(EType type) {
    CloseLoader(type, {});
    // Only the background's fade is finished here; the hint still grows in over its half second.
    Instance()._fade.Complete();
}

void LoaderOverlay::OpenLoader(core::Action onDone) {
    WindowManager& windows = *WindowManager::Instance();
    windows.Hider().UnlockState();
    // With a window still open the hider is left to that window.
    if (!windows.HasOpenedWindows()) windows.Hider().TryHide(false);
    Instance().OpenAll(onDone);
}

bool LoaderOverlay::IsSeen() {
    const auto* there = InstanceOf<LoaderOverlay>::Current();
    return there && there->object.ActiveSelf();
}

// ---- The curtain itself

void LoaderOverlay::Created() {
    _bg->SetOpacity(0);
    _loaderText->SetText(game::library::Texts<game::library::LevelTexts>()->loadingScreen.title);
    listening += ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { FitToScreen(); });
    // The same layer that CloseAll picks when there is a window over the scenes already.
    listening += WindowManager::Instance()->OnWindowOpeningEvent.Add(
        [this](auto&) { object.SetParent(UiCanvas::Instance()->WelcomeLayer()); });
    FitToScreen();
}

void LoaderOverlay::FitToScreen() {
    const bool isVertical = ScreenWatcher::Instance()->IsVertical();
    _verticalBG->SetActive(isVertical);
    _horizontalBG->SetActive(!isVertical);
}

void LoaderOverlay::FadeTo(float opacity, core::Action onDone) {
    _fade.Kill();
    _fade = core::DOFadeDbg(_bg.Get(), "LoaderOverlay", opacity, FADE_DURATION)
                .SetOwner(this)
                .OnComplete(std::move(onDone));
}

// Calls it when it has been told twice: of the fade and of the hint.
static core::Action AfterBoth(core::Action onDone) {
    // Both animations get a copy of this action, so the number is shared through a pointer: the
    // first end makes it 1, the second 2, and only then onDone runs.
    return [onDone = std::move(onDone), count = std::make_shared<int>()] {
        if (++*count == 2 && onDone) onDone();
    };
}

// One that is closed already stays so.
void LoaderOverlay::CloseAll(EType type, const core::Action& onDone) {
    const UiCanvas& layers = *UiCanvas::Instance();
    object.SetParent(WindowManager::Instance()->HasWindowOverScenes() ? layers.WelcomeLayer() : layers.UiUpperLayer());
    object.SetActive(true);
    const core::Action count = AfterBoth(onDone);
    FadeTo(1, count);
    _hintOverlay->ShowHint(type == EType::Match3, count);
}

void LoaderOverlay::OpenAll(const core::Action& onDone) {
    // The hint takes 0.3 s and the fade 0.5 s, so the object goes off at the later end and IsSeen
    // stays true until then.
    const core::Action count = AfterBoth([this] { object.SetActive(false); });
    FadeTo(0, count);
    _hintOverlay->HideHint(count);
    if (onDone) onDone();
}

}  // namespace ui

#pragma once
#include "engine/motion/Animator.h"
#include "game/assets/IAssetFactory.h"
#include "game/library/map/ZoneLibrary.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/Overlay.h"

namespace ui {

// A zone's comic: slides that come in one after the other. The map also takes it as its curtain. A window that comes up
// meanwhile stands above it.
class ComicsOverlay final : public Overlay {
public:
    enum class EComicsType { NewZone, WithButtonsAndIdle, Loader };
    ComicsOverlay() { CanCloseByHider = false; }
    static std::string SlidesOf(int zoneOrder, bool isVertical);  // the name of the template with the zone's slides

    // `onShowDone` comes once, when all slides stand or there are none to be had: from then on chests may open again.
    void Load(int zoneId, EComicsType type, core::Action onShowDone);
    void Continue(core::Action onDone);  // closes the comic; `onDone` comes when the overlay begins to go
    void LockContinueButton() { SetLocked(true); }
    void UnlockContinueButton() { SetLocked(false); }
    void Show() override;
    void Hide() override;
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void AttachListeners() override;
    void SetLocked(bool locked);
    void ClearAnimation() override { _animTweener.Kill(); }
    void SetByType();
    void LoadSlides();
    void ReloadSlides();
    void ShowSlides();
    void HideSlides();
    void PlayNextSlide();
    void OnSlidesShown();
    void Play(engine::Sequence& timeline) { _animTweener = timeline.SetOwner(this); }

    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Object> _slidesTransform, _slides;
    engine::Ref<SimpleTextButton> _continueBtn;
    engine::Ref<engine::OpacityGroup> _continueBtnGroup;
    engine::Ref<engine::Label> _title;

    EComicsType _type = EComicsType::Loader;
    game::library::Row<game::library::ZoneLibItem> _zoneLibItem;
    game::assets::AssetFactoryPtr _factory;
    Subscriptions _loading;
    std::vector<engine::Ref<engine::Animator>> _animators;  // the animators of the slides, in their order
    size_t _played = 0;                                     // how many slides have come
    // The button works once all slides have come, unless somebody has locked it.
    bool _haveCome = false, _isLocked = false;
    bool _isHideSlidersState = false;  // whether the slides are hidden, also after a turn of the device
    core::Action _onShowDone, _onContinueAction;
    engine::Tween _animTweener;
};

ComicsOverlay& ShowComicsOverlay(int zoneId, ComicsOverlay::EComicsType type, core::Action onDone);

}  // namespace ui

#pragma once
#include "engine/canvas/Rectangle.h"
#include "engine/motion/Tween.h"
#include "ui/framework/BasePanel.h"
#include "ui/framework/SafeArea.h"

namespace ui {

// A panel of the game: it slides to its place from a little aside, and stays clear of the screen's cut-outs if a
// SafeArea stands beside it.
class Panel : public BasePanel, public ISafeAreaMoveHandler {
public:
    static constexpr float SHOW_DURATION = 0.5f, HIDE_DURATION = 0.5f;

    // Whoever makes the panel calls these, and loads it again when what it shows has changed.
    virtual void Load() {}
    virtual void Clear() {}
    virtual void AttachListeners() {}
    void DetachListeners() { listeners.clear(); }

    void SetOffset(engine::Vec2 offset) override;
    void Fields(engine::FieldList& list) override;

protected:
    void Created() override;
    virtual void PrepareContent() {}
    // Puts what the panel's parts do once it stands behind its own way; by default that is PlayShowChildren.
    virtual void AppendChildren(engine::Sequence& show);
    virtual void PlayShowChildren() {}
    virtual void PlayHideChildren() {}
    virtual engine::Rectangle& Moving() const { return *engine::Rectangle::Of(object); }  // the rectangle that slides

    void PlayShowAnimation(core::Action onDone) override;
    void PlayHideAnimation(core::Action onDone) override;
    void ForceCurrentAnimationComplete() override;
    void PerformHided() override { Moving().SetAnchoredPosition(_initialPosition); }
    void ClearOnDestroy() override { _currentAnimation.Kill(); }

    void Play(engine::Tween animation, core::Action onDone);
    engine::Vec2 Place() const { return _initialPosition + _safeAreaOffset; }
    engine::Vec2 Aside() const;

    float _showDuration = SHOW_DURATION, _hideDuration = HIDE_DURATION;
    Subscriptions listeners;

private:
    engine::Ref<engine::Rectangle> _showFrom;  // how far aside the panel begins, by this one's anchored position
    engine::Vec2 _initialPosition, _safeAreaOffset;
    engine::Tween _currentAnimation;
};

// Slides what is in it, its first child. It leaves its column as soon as it begins to hide.
class PanelVerticalGroup : public Panel {
protected:
    engine::Rectangle& Moving() const override { return *engine::Rectangle::Of(*object.Children().front()); }
    void PlayHideAnimation(core::Action onDone) override;
};

}  // namespace ui

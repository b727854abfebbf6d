#pragma once
#include "engine/motion/Tween.h"
#include "game/library/texts/Texts.h"
#include "ui/framework/BaseButton.h"
#include "ui/framework/BaseUIElementAnimation.h"
#include "ui/framework/BaseWindow.h"

namespace ui {

// How all windows of the game come and go: they slide in from the left edge and fade, and their texts and ornaments
// follow. Most stand twice in their template, for a screen that is held upright and for one that lies, below an
// OrientableWindow; what one of these twins is asked to close is both.
class Window : public BaseWindow {
public:
    static constexpr float HALF_ANIM_DURATION = 0.28f, QUARTER_ANIM_DURATION = 0.14f;

    void Close() override;
    bool PressCross() override;
    void Fields(engine::FieldList& list) override;

protected:
    void Enabled() override;
    void Disabled() override { listeners.clear(); }

    // Here a window subscribes to its buttons. It is asked each time it is switched on, which may be before Load.
    virtual void AttachListeners() {}
    Subscriptions listeners;

    engine::Ref<BaseButton> _closeBtn;  // the cross: whether there is one, the template says
    virtual void OnCloseClick() { Close(); }

    virtual void AnimateShowCustomContent() {}
    virtual void AnimateHideCustomContent() {}
    void AnimateHideChildren();

    void BeginShow() override;
    void AnimateShow(core::Action onDone) override;
    void AnimateHide(core::Action onDone) override;
    void ClearOnDestroy() override;

    void Play(engine::Tween animation);  // plays an animation in place of the one that runs

    // The window that the window manager knows: the root of both twins, or this window if it has no twin.
    BaseWindow& Root();

    // The texts of a subject, such as ShopTexts, in the language that was the player's when they were first asked for.
    template <class Subject>
    const Subject& Texts() {
        return game::library::TextsOf<Subject>(AllTexts());
    }

private:
    const game::library::LocaleLibData& AllTexts();
    void AnimateChildren(void (BaseUIElementAnimation::*animate)());
    float LeftOfTheScreen() const;

    std::vector<engine::Ref<BaseUIElementAnimation>> _animatedTexts, _animatedElements;
    engine::Tween _sequence;  // the running animation
    std::shared_ptr<const game::library::LocaleLibData> _locale;
};

}  // namespace ui

#pragma once
#include "engine/canvas/Label.h"
#include "engine/motion/Animator.h"
#include "game/meta/events/RouletteEventController.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/TWInfiniteScrollWithSnap.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/OnScreen.h"

namespace ui {

class SlotWindow;

// The lucky wheel. A spin is drawn before it is begun, and is the player's in the frame in which the reels start: they
// only show it. So all that matters stands here, for both twins; one that is left while it spins has nothing to lose.
class SlotBaseWindow final : public OrientableWindow {
public:
    using Spin = game::meta::RouletteEventController::Spin;

    bool OpenFromTutor = false;
    bool isFreeForTutorial = false;  // whether the next spin is free, whatever it costs

    const Spin& NextSpin() const { return _spin; }
    bool IsFree() const { return _spin.isFree || isFreeForTutorial || _isFirstPaidSpinFree; }
    bool IsBusy() const { return _state != State::Idle; }
    bool CanBeLeft() const { return _state == State::Idle || _state == State::Buying; }
    void OnSpinClick();
    void OnReelsStand();

    void Load(const IWindowArgs& args) override;
    void Close() override;

private:
    enum class State { Idle, Buying, Spinning, Rewarding };

    void ShowAfterOrientation() override;
    void ClearOnDestroy() override;
    void PrepareSpin();
    void Buy();
    void OnNotBought();
    void Begin(const Spin& spin, int transaction);
    void OnRewardTaken();
    void Enter(State state);
    SlotWindow& Twin() const;

    State _state = State::Idle;
    Spin _spin;
    int _transaction = 0;
    bool _isFirstPaidSpinFree = false;
    bool _isLocking = false;
    Subscription _changes;
};

class SlotWindow final : public Window {
public:
    OnScreen<SlotWindow> onScreen{this};
    SimpleTextButton& GetSpinButton() const { return *_spinBtn; }
    engine::Object& GetReel(size_t index) const { return _scrollObjects.at(index).scrollRect->object; }
    void SetFreeSpinModeForTutorial();

    void ShowState();  // shows which reels the next spin turns, and what it costs
    void Spin(const SlotBaseWindow::Spin& spin);

    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    struct ScrollObject {
        engine::Ref<TWInfiniteScrollWithSnap> scrollRect;
        engine::Ref<engine::Picture> rewardFrame;
        engine::Ref<engine::Animator> frameAnim;  // has the clips "lock", "idle", "spin" and "reward"
        RECORD_FIELDS(scrollRect, rewardFrame, frameAnim)
    };

    void AttachListeners() override;
    void OnCloseClick() override;
    SlotBaseWindow& Base() { return static_cast<SlotBaseWindow&>(Root()); }
    void StopReels();
    void OnReelDone();

    engine::Ref<engine::Label> _title, _description, _timerText;
    engine::Ref<SimpleTextButton> _spinBtn;
    std::vector<ScrollObject> _scrollObjects;
    // Frames of a reel that turns in the next spin, and of a locked one.
    engine::SpritePtr _currentFrameSprite, _frameSprite;

    size_t _spinning = 0;
    Subscriptions _reels;
    engine::Tween _playPrizeSequence;
};

void OpenSlotWindow(bool useQueue = true);

}  // namespace ui

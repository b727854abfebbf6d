/*
 * Checks the order in which windows come and go: those in the queue wait for each other, others
 * cover what is shown, and a hider dims and guards what lies below. Tests open windows through the
 * manager, let frames pass until the animations are over, and compare what can be seen, which
 * windows have told of their end and how often everything was closed. Closing takes time, so many
 * tests give a second order while the first one still runs. The manager moves windows between two
 * parents, the layer and the pending object.
 */
#include "ui/framework/WindowManager.h"

#include <gtest/gtest.h>

#include "core/Hub.h"
#include "engine/canvas/Canvas.h"

namespace {

using namespace ui;

class PlainWindow final : public BaseWindow {
public:
    using BaseWindow::SetClosedByHiderClick;

private:
    void AnimateShow(core::Action onDone) override { Fade(1, std::move(onDone)); }
    void AnimateHide(core::Action onDone) override { Fade(0, std::move(onDone)); }
    // The old fade is killed first, so that its step and its callback can't come after those of
    // the new one. The opacity has its final value from the first step on; just the callback waits
    // for the 0.25 seconds. So a window that has begun to show counts as seen at once.
    void Fade(float opacity, core::Action onDone) {
        _fade.Kill();
        _fade = engine::Animate(0.25f, [this, opacity](float) { Group().SetOpacity(opacity); })
                    .SetOwner(this)
                    .OnComplete(std::move(onDone));
    }
    engine::Tween _fade;
};

// Fails at the start of being shown. Its animations would be done as soon as they begin, so no
// waiting hides what the failure leads to.
class BrokenWindow final : public BaseWindow {
    void BeginShow() override { throw std::runtime_error("it can't be shown"); }
    void AnimateShow(core::Action onDone) override { onDone(); }
    void AnimateHide(core::Action onDone) override { onDone(); }
};

struct Windows : testing::Test {
    Windows() {
        listeners += manager->OnAllWindowsClosedEvent.Add([this] { ++timesAllClosed; });
    }
    // Members declared after the manager would go before it. Ended here, it can still raise events
    // into the listeners, the string and the counter.
    ~Windows() override { manager.reset(); }

    template <class Window = PlainWindow>
    BaseWindow& Open(const char* name, bool useQueue) {
        auto& window = canvas.AddChild(name).Add<Window>();
        // Listens before the window is opened, so that an end during the opening is written down
        // as well.
        listeners += window.OnEnded.Add([this](BaseWindow& ended) { this->ended += ended.object.name + " "; });
        manager->Open(window, useQueue);
        return window;
    }
    void Settle() { hub.Run(10); }
    // The windows that can be seen, those that only wait behind the hider in brackets.
    std::string Seen() {
        // The order of the children is the order in depth, and the child without a window is the
        // hider. With a visible a below it and b above it the result is "(a)b"; windows without
        // opacity are left out.
        std::string seen;
        bool isAboveHider = false;
        for (engine::Object* object : layer.Children()) {
            auto* window = object->Get<BaseWindow>();
            if (!window)
                isAboveHider = true;
            else if (object->Get<engine::OpacityGroup>()->Opacity() > 0)
                seen += isAboveHider ? object->name : "(" + object->name + ")";
        }
        return seen;
    }
    // Both halves of a tap are sent, because the hider also goes by when the finger came down, not
    // just by the click.
    void TapBeside() {
        manager->Hider().OnPointerDown({});
        manager->Hider().OnPointerClick({});
    }
    bool IsDimmed() { return manager->Hider().object.Get<engine::Picture>()->Color().a > 0; }

    Hub hub;
    engine::Object& canvas = [] {
        engine::Object& object = engine::World::Root().AddChild("Canvas");
        object.Add<engine::Canvas>();
        return std::ref(object);
    }();
    engine::Object& layer = canvas.AddChild("Windows");
    engine::Object& pending = canvas.AddChild("Pending");
    std::unique_ptr<WindowManager> manager = std::make_unique<WindowManager>(layer, pending);
    Subscriptions listeners;
    std::string ended;
    int timesAllClosed = 0;
};

TEST_F(Windows, OnlyTheTopmostIsSeenWhateverIsClosed) {
    BaseWindow &a = Open("a", true), &b = Open("b", true), &c = Open("c", true);
    Settle();
    EXPECT_EQ(Seen(), "a");
    BaseWindow& d = Open("d", false);
    Settle();
    EXPECT_EQ(Seen(), "d") << "it covers the one from the queue";
    // The covered window ends while d stays on top. Its end mustn't call b from the queue, or b
    // would come up over or under d.
    a.Close();
    Settle();
    EXPECT_EQ(Seen(), "d") << "the queue waits for what lies above";
    d.Close();
    Settle();
    EXPECT_EQ(Seen(), "b");
    c.Close();
    Settle();
    EXPECT_EQ(Seen(), "b") << "one that waits can be closed too";
    EXPECT_TRUE(IsDimmed());
    EXPECT_EQ(timesAllClosed, 0);
    b.Close();
    Settle();
    EXPECT_EQ(Seen(), "");
    EXPECT_FALSE(IsDimmed());
    EXPECT_EQ(ended, "a d c b ");
    EXPECT_EQ(timesAllClosed, 1);
    // The closed windows have left the layer, and none was put back among those that wait.
    EXPECT_EQ(layer.Children().size(), 1u) << "the hider";
    EXPECT_TRUE(pending.Children().empty());
}

TEST_F(Windows, AWindowThatIsBeingClosedTakesNoSecondCloseAndNeverComesBack) {
    BaseWindow &a = Open("a", true), &b = Open("b", false);
    Settle();
    a.Close();
    b.Close();
    // One frame puts both windows in the middle of closing. The second orders must not make them
    // end twice, and a, which b had covered, must not be shown again when b goes.
    hub.Run(1);
    a.Close();
    b.Close();
    Settle();
    EXPECT_EQ(Seen(), "");
    EXPECT_EQ(ended, "a b ");
    EXPECT_EQ(timesAllClosed, 1);
}

TEST_F(Windows, OneThatIsCoveredOrClosedInTheFrameOfItsOpeningIsNotShown) {
    Open("a", true);
    BaseWindow& b = Open("b", false);
    b.Close();
    // A fade shows from its first step, so even one started by mistake for a or b would be seen
    // after this frame.
    hub.Run(1);
    EXPECT_EQ(Seen(), "");
    Settle();
    EXPECT_EQ(Seen(), "a");
}

TEST_F(Windows, OneThatCantBeShownEndsAndTheNextOneComes) {
    Open<BrokenWindow>("broken", true);
    Open("a", true);
    Settle();
    EXPECT_EQ(ended, "broken ");
    EXPECT_EQ(Seen(), "a");
    // This time it covers a shown window instead of going before one in the queue. It has to leave
    // the count too, or a would stay covered by nothing.
    Open<BrokenWindow>("broken", false);
    Settle();
    EXPECT_EQ(Seen(), "a");
    EXPECT_EQ(manager->OpenedWindowsAmount(), 1);
}

// Whenever the order comes: also in the frame in which it would have been hidden.
TEST_F(Windows, OneThatIsShownAgainWhileItHidesStays) {
    BaseWindow& a = Open("a", true);
    Settle();
    // With 0 the window is shown again before any frame has run. The state is checked too, as a
    // late end of the hiding could leave it hidden with full opacity.
    for (int frames = 0; frames < 5; ++frames) {
        a.Hide(false);
        hub.Run(frames);
        a.Show();
        Settle();
        EXPECT_EQ(Seen(), "a") << frames;
        EXPECT_EQ(a.State(), WindowState::Open) << frames;
    }
}

TEST_F(Windows, OneThatWasLockedIsStillLockedWhenItComesBack) {
    BaseWindow& a = Open("a", true);
    Settle();
    a.LockInteraction();
    // Being covered and coming back must leave the lock as it was. The second round shows that the
    // first one hasn't used it up.
    for (int times = 0; times < 2; ++times) {
        BaseWindow& b = Open("b", false);
        Settle();
        b.Close();
        Settle();
        EXPECT_EQ(Seen(), "a");
        EXPECT_TRUE(a.IsLocked());
    }
}

TEST_F(Windows, ATapBesideClosesTheTopmostUnlessItOrTheHiderForbidsIt) {
    BaseWindow& a = Open("a", true);
    Settle();
    // The three taps differ in one condition at a time: the hider is locked, then the window
    // forbids it, then nothing does. The state changes with the tap itself, so no frames are
    // needed in between.
    manager->Hider().LockState();
    TapBeside();
    EXPECT_EQ(a.State(), WindowState::Open);
    manager->Hider().UnlockState();
    a.SetClosedByHiderClick(false);
    TapBeside();
    EXPECT_EQ(a.State(), WindowState::Open);
    a.SetClosedByHiderClick(true);
    TapBeside();
    EXPECT_EQ(a.State(), WindowState::Closing);
}

// Such as the second of two quick ones: the first has opened a window, or closed the one above.
TEST_F(Windows, ATapBesideThatBeganBeforeTheTopmostStoodDoesntCloseIt) {
    BaseWindow &a = Open("a", true), &b = Open("b", false);
    // In the first round the finger goes down before b has had a frame, in the second while b is
    // closing and a is yet to return. Both times the click finds a window that stands, but it
    // belongs to a tap meant for what was there before.
    for (BaseWindow* coming : {&b, &a}) {
        manager->Hider().OnPointerDown({});
        Settle();
        manager->Hider().OnPointerClick({});
        EXPECT_EQ(coming->State(), WindowState::Open) << coming->object.name;
        coming->Close();
    }
}

// It may be the second of two quick ones, the first of which has opened the window.
TEST_F(Windows, ATapBesideClosesNothingThatHasJustComeUpButTheBackKeyDoes) {
    const BaseWindow& a = Open("a", true);
    hub.Run(1);
    // A pause measured in seconds alone would be used up by this single long frame, before the
    // player could see anything.
    hub.Run(1, 1);  // it took long to make the window
    TapBeside();
    EXPECT_EQ(a.State(), WindowState::Open);
    manager->CloseCurrent();
    EXPECT_EQ(a.State(), WindowState::Closing);
}

// In haste, too: a price mustn't stay dead for whoever taps on.
TEST_F(Windows, OneIsNoticedAMomentAfterTheLastTapOrAWhileAfterItCame) {
    // Number of taps, then the frames until the window counts as noticed. Without taps it takes 6.
    // Two taps come before the first and the fourth frame, and the wait starts anew with the last:
    // 10. With 99 they go on every third frame without an end, so a limit of 22 has to end the
    // wait.
    for (auto [taps, tenths] : {std::pair(0, 6), {2, 10}, {99, 22}}) {
        const BaseWindow& a = Open("a", true);
        hub.Run(2);
        int passed = 0;
        for (; !a.IsNoticed(); ++passed) {
            if (passed % 3 == 0 && passed / 3 < taps)
                for (const auto kind : {engine::InputEvent::Kind::Down, engine::InputEvent::Kind::Up})
                    hub.frame.input.Feed({.kind = kind});
            hub.Run(1);
        }
        EXPECT_EQ(passed, tenths) << taps;
        // Clears the window without animation, so that the next round starts with nothing open.
        manager->CloseAllWindows(true);
    }
}

TEST_F(Windows, AllGoAndThoseThatWaitedHearOfItToo) {
    Open("a", true), Open("b", true), Open("c", false);
    Settle();
    manager->CloseAllWindows(false);
    Settle();
    // The one in the queue ends first, then the covered one and the topmost last. The event for
    // the end of them all still comes once.
    EXPECT_EQ(ended, "b a c ");
    EXPECT_FALSE(manager->HasOpenedWindows());
    EXPECT_EQ(timesAllClosed, 1);
}

TEST_F(Windows, AResidentOneCanBeOpenedAgain) {
    BaseWindow& a = Open("a", true);
    a.SetResident(true);
    for (int times = 0; times < 2; ++times) {
        Settle();
        EXPECT_EQ(Seen(), "a");
        a.Close();
        Settle();
        EXPECT_EQ(Seen(), "");
        // A resident window isn't destroyed when it is closed but kept here, so the reference
        // stays good and the same object can be opened again.
        EXPECT_EQ(a.object.Parent(), &pending);
        manager->Open(a, true);
    }
    manager->CloseAllWindows(false);
    Settle();
    // Two ends from the loop and one from closing all. The listener was added once, in Open, as
    // the loop goes to the manager directly.
    EXPECT_EQ(ended, "a a a ");
    a.Dispose();
}

TEST_F(Windows, AnEmptiedQueueLeavesWhatIsShown) {
    Open("a", true), Open("b", true), Open("c", true);
    // No frame has run yet, but the first window already counts as the shown one and not as part
    // of the queue.
    manager->ClearQueue();
    Settle();
    EXPECT_EQ(Seen(), "a");
    EXPECT_EQ(ended, "b c ");
    EXPECT_EQ(manager->OpenedWindowsAmount(), 1);
}

// One waits in the queue, the other covers what goes.
TEST_F(Windows, ThoseThatThePlayerHasToAnswerOutliveTheScene) {
    for (const bool useQueue : {true, false}) {
        Open("a", true);
        BaseWindow& question = Open("question", useQueue);
        question.SetEndsWithScene(false);
        Open("b", true);
        Settle();
        manager->CloseWindowsOfScene();
        Settle();
        EXPECT_EQ(Seen(), "question") << useQueue;
        EXPECT_EQ(manager->OpenedWindowsAmount(), 1);
        question.Close();
        Settle();
        // Shows that the windows of the scene have really gone, and lets the second round begin
        // empty.
        EXPECT_FALSE(manager->HasOpenedWindows());
    }
}

TEST_F(Windows, AllGoAtOnceWithoutAWord) {
    Open("a", true), Open("b", true), Open("c", false);
    Settle();
    // Given true, the manager is done when the call returns: no frame runs before the checks. The
    // windows don't tell of their end, while the manager still tells that all are closed.
    manager->CloseAllWindows(true);
    EXPECT_FALSE(manager->HasOpenedWindows());
    EXPECT_EQ(ended, "");
    EXPECT_EQ(timesAllClosed, 1);
    EXPECT_FALSE(IsDimmed());
}

TEST_F(Windows, TheNextOneComesAlsoIfACallbackFails) {
    BaseWindow& a = Open("a", true);
    // The listener from Open was added earlier, so this window has two. The exception must not
    // keep the manager from taking the next one from the queue.
    listeners += a.OnEnded.Add([](BaseWindow&) { throw std::runtime_error("what was wanted has gone"); });
    Open("b", true);
    Settle();
    a.Close();
    Settle();
    EXPECT_EQ(Seen(), "b");
}

// A callback may open the next window, or end them all.
TEST_F(Windows, WhoHearsOfTheEndMayOpenAndCloseOthers) {
    BaseWindow& a = Open("a", true);
    Settle();
    // The manager is called again while it is still dealing with the end of a. Nothing else is
    // waiting then, so b has to survive the rest of that work.
    listeners += a.OnEnded.Add([this](BaseWindow&) { Open("b", true); });
    a.Close();
    Settle();
    EXPECT_EQ(Seen(), "b");
    // Here the call from within the end of b finds nothing left to close and must still leave the
    // manager empty.
    listeners += manager->ActiveWindow()->OnEnded.Add([this](BaseWindow&) { manager->CloseAllWindows(true); });
    manager->ActiveWindow()->Close();
    Settle();
    EXPECT_FALSE(manager->HasOpenedWindows());
}

}  // namespace

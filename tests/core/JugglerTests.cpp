/*
 * Checks the steps of a Juggler frame, its queue, its delayed calls, and the processes made from
 * coroutines, sequences and graphs of loads. Frames run when a test asks for them, and callbacks
 * append to one string, so a single comparison shows both what ran and in which order. Heard
 * empties that string, so a check covers what came since the one before.
 */
#include <gtest/gtest.h>

#include <thread>

#include "Hub.h"
#include "LogLines.h"
#include "core/process/CompositeProcess.h"

namespace {

using namespace core;
using engine::Routine;
using State = Process::State;

struct JugglerTest : testing::Test {
    Action Say(const std::string& what) {
        return [this, what] { heard += what; };
    }
    // The texts are taken by value because the coroutine goes on after its caller's arguments are
    // gone; references would dangle after the co_await.
    Routine SayInTwoFrames(std::string first, std::string second) {
        heard += first;
        co_await engine::NextFrame();
        heard += second;
    }
    std::string Heard() { return std::exchange(heard, {}); }

    Hub hub;
    std::string heard;
};

TEST_F(JugglerTest, HandlersMayComeAndGoInsideAPass) {
    // Declared before handlers, so that they outlive the handlers that refer to them.
    Subscription second, late;
    Subscriptions handlers;
    handlers += Juggler::AddUpdateHandler([&] {
        heard += "1";
        // A handler dropped by an earlier one is skipped in this very pass, so "2" is never heard.
        second.reset();
    });
    second = Juggler::AddUpdateHandler(Say("2"));
    handlers += Juggler::AddUpdateHandler(Say("3"));
    handlers += Juggler::AddUpdateHandler([&] {
        // A handler added inside a pass waits for the next: "13" first, then "13L".
        if (!late) late = Juggler::AddUpdateHandler(Say("L"));
    });
    hub.Run(1);
    EXPECT_EQ(Heard(), "13");
    hub.Run(1);
    EXPECT_EQ(Heard(), "13L");
}

TEST_F(JugglerTest, FrameHasItsOrder) {
    Subscriptions handlers;
    // The handlers are added in another order than they run, so the result shows the frame's order
    // and not that of the calls.
    handlers += Juggler::AddLateUpdateHandler(Say("late "));
    handlers += Juggler::AddAnimateHandler([&](float seconds) { heard += fmt::format("animate {} ", seconds); });
    handlers += Juggler::AddUpdateHandler(Say("update "));
    handlers += Juggler::AddQuitHandler(Say("quit"));
    Juggler::EnqueueInMainThread([&] {
        heard += "queued ";
        // An entry queued by a running entry still has its turn in the same frame.
        Juggler::EnqueueInMainThread(Say("with it "));
    });
    hub.Run(1, 0.25f);
    EXPECT_EQ(Heard(), "update animate 0.25 queued with it late ");
    hub.frame.input.Feed({engine::InputEvent::Kind::Quit});
    hub.Run(1);
    EXPECT_TRUE(Heard().starts_with("quit"));
    // Reads the flag and clears it in one step, as it would otherwise stay set for the tests that
    // follow.
    EXPECT_TRUE(std::exchange(AppQuitUtil::isAppQuitting, false));
}

TEST_F(JugglerTest, ThrowEndsTheWholeStepButNotTheNextFrame) {
    LogLines log;
    bool fails = true;
    Subscriptions handlers;
    handlers += Juggler::AddUpdateHandler([&] {
        heard += "1";
        if (fails) throw std::runtime_error("broken");
    });
    handlers += Juggler::AddUpdateHandler(Say("2"));
    // The throw skips the second handler and the queue, but "Q" isn't lost: it runs in the next
    // frame.
    Juggler::EnqueueInMainThread(Say("Q"));
    hub.Run(1);
    EXPECT_EQ(Heard(), "1");
    EXPECT_EQ(log.Last(), "X: std::runtime_error: broken");
    fails = false;
    // This entry ends the queue's step after "Q". "R" waits one more frame, and the entry that
    // threw isn't tried again.
    Juggler::EnqueueInMainThread([] { throw std::runtime_error("entry"); });
    Juggler::EnqueueInMainThread(Say("R"));
    hub.Run(1);
    EXPECT_EQ(Heard(), "12Q");
    hub.Run(1);
    EXPECT_EQ(Heard(), "12R");
}

TEST_F(JugglerTest, DelayedCallsNeverRunInsideTheCall) {
    Juggler::Invoke(0, Say("a"));
    Juggler::Invoke(-1, Say("b"));
    // Frames end at 0.1, 0.2 and 0.3 seconds, so a quarter of a second is over in the third. Zero
    // and negative delays are due in the first.
    Juggler::Invoke(0.25f, Say("c"));
    Juggler::InvokeAfterWaitFrame(Say("d"), 0);
    Juggler::InvokeAfterWaitFrame(Say("e"), 1);
    EXPECT_EQ(Heard(), "");
    hub.Run(1);
    EXPECT_EQ(Heard(), "abd");
    hub.Run(1);
    EXPECT_EQ(Heard(), "e");
    hub.Run(1);
    EXPECT_EQ(Heard(), "c");
}

TEST_F(JugglerTest, DelayedCallGoesWithItsOwner) {
    // The life member ties delayed calls to their owner: when it ends, calls that still wait are
    // dropped.
    struct Owner {
        Life life;
    };
    auto owner = std::make_unique<Owner>(), stays = std::make_unique<Owner>();
    Juggler::Invoke(owner.get(), 0, Say("gone"));
    Juggler::InvokeAfterWaitFrame(owner.get(), Say("gone"), 0);
    Juggler::Invoke(stays.get(), 0, Say("kept"));
    owner.reset();
    hub.Run(2);
    EXPECT_EQ(Heard(), "kept");
}

TEST_F(JugglerTest, AQueuedRoutineStartsInTheMainThread) {
    // The routine is made here but its first line doesn't run until the frame takes it from the
    // queue.
    Juggler::EnqueueInMainThread(SayInTwoFrames("1", "2"));
    EXPECT_EQ(Heard(), "");
    hub.Run(1);
    EXPECT_EQ(Heard(), "1");
    hub.Run(1);
    EXPECT_EQ(Heard(), "2");
}

TEST_F(JugglerTest, OtherThreadsHandWorkOver) {
    std::thread worker([&] {
        for (int i = 0; i < 1000; ++i) Juggler::EnqueueInMainThread(Say("."));
    });
    for (int i = 0; i < 10; ++i) hub.Run(1);
    worker.join();
    // Takes what the worker has queued after the last of the ten frames. The entries run in this
    // thread, so the string needs no lock.
    hub.Run(1);
    EXPECT_EQ(Heard(), std::string(1000, '.'));
}

// Does without the fixture, whose hub has already started its Juggler; here the time before
// Execute matters too.
TEST(Juggler, ThrowsBeforeItsStartAndIsSilentAfterItsEnd) {
    engine::Frame frame;
    auto& object = engine::World::Root().AddChild("Juggler");
    object.Add<Juggler>();
    EXPECT_THROW(Juggler::Invoke(0, [] {}), std::logic_error);
    EXPECT_THROW(object.Add<Juggler>(), std::logic_error);
    Juggler::Execute();
    engine::Destroy(&object);
    frame.Run(0.1f);
    Juggler::Invoke(0, [] { ADD_FAILURE(); });
    frame.Run(0.1f);
}

// Coroutines of the tests: free functions, so that their parameters live with them.
Routine Frames(int count, std::string* log, std::string name) {
    for (; count > 0; --count) co_await engine::NextFrame();
    *log += name;
}

TEST_F(JugglerTest, CoroutineProcessCompletesWithItsRoutine) {
    auto process = ProcessFactory::FromCoroutine([&] { return Frames(2, &heard, "done"); });
    // The callback comes in the same frame in which the routine ends.
    process->Execute(Say("!"));
    hub.Run(1);
    EXPECT_EQ(Heard(), "");
    hub.Run(1);
    EXPECT_EQ(Heard(), "done!");

    auto killed = ProcessFactory::FromCoroutine([&] { return Frames(1, &heard, "never"); });
    killed->Execute();
    killed->KillIfIncomplete();
    std::shared_ptr<Process> suicidal;
    // The process kills itself while its routine is being made, so the routine it then gets must
    // not run. The lambda refers to the variable and holds no share, which would keep the process
    // alive through itself.
    suicidal = ProcessFactory::FromCoroutine([&] {
        suicidal->KillIfIncomplete();
        return Frames(1, &heard, "never");
    });
    suicidal->Execute();
    hub.Run(3);
    EXPECT_EQ(Heard(), "");
}

TEST_F(JugglerTest, SequenceProcessPlaysWhenExecuted) {
    engine::Sequence sequence;
    sequence.AppendInterval(0.2f).AppendCall(Say("end"));
    // The process puts its own handler in this place, so "replaced" is never heard.
    sequence.OnComplete(Say("replaced"));
    auto process = ProcessFactory::FromSequence(sequence);
    // FromSequence holds the sequence back: these frames would be enough to play it to its end.
    hub.Run(5);
    EXPECT_EQ(Heard(), "");
    process->Execute(Say("!"));
    hub.Run(3);
    EXPECT_EQ(Heard(), "end!");
    // The sequence has already ended, so Execute completes before it returns.
    auto late = ProcessFactory::FromSequence(sequence);
    late->Execute(Say("at once"));
    EXPECT_EQ(Heard(), "at once");
}

// A start-up as the game has it, with loads of several frames, taken frame by frame.
TEST_F(JugglerTest, StartUpGraph) {
    auto operation = std::make_shared<engine::AsyncOperation>();
    auto graph = std::make_shared<ConditionalProcess>();
    auto load = [&](const char* name, int frames) -> ConditionalItem& {
        return graph->AddCoroutine([this, name, frames] {
            heard += fmt::format("{}.. ", name);
            return Frames(frames, &heard, fmt::format("{} ", name));
        });
    };
    auto& settings = graph->AddSyncAction(Say("settings "));
    auto& library = load("library", 2).AddRequirements(settings);
    // The comma notes the start and then returns the operation.
    auto& scene = graph->AddAsyncOperation([&] { return heard += "scene.. ", operation; }).SetWeight(2);
    auto& player = load("player", 1).AddRequirements(library);
    load("sounds", 3).AddRequirements(settings);
    graph->AddSyncAction(Say("map ")).AddRequirements(player, scene);

    std::string report;
    graph->Execute(Say("ready "));
    for (int frame = 0; graph->CurrentState() == State::InProgress; ++frame) {
        // Weights are 0.01 for a synchronous item, 2 for the scene and 1 for the other loads, 5.02
        // in all. At frame 2 settings, library and half of the scene are done: 2.01 / 5.02 = 40%.
        // At frame 3 it is 4.51 / 5.02 = 90%.
        report += fmt::format("{} {:3.0f}% {}\n", frame, graph->GetProgress() * 100, Heard());
        operation->progress += 0.25f;
        // The scene comes last; the player is already there, so the map and the completion can
        // follow.
        if (frame == 3) {
            heard += "scene ";
            operation->completed.Raise();
        }
        hub.Run(1);
    }
    report += fmt::format("- {:3.0f}% {}\n", graph->GetProgress() * 100, Heard());
    EXPECT_EQ(report,
              "0   0% settings library.. scene.. sounds.. \n"
              "1  10% \n"
              "2  40% library player.. \n"
              "3  90% sounds player \n"
              "- 100% scene map ready \n");
}

}  // namespace

/*
 * Exercises single processes and the serial, parallel and conditional composites without any
 * frames. Steps turns a name into an asynchronous action that logs the name at its start and keeps
 * the done callback, which Finish calls later, so the test decides when a step ends. The log
 * therefore shows what was started and in which order, and a "!" written by the callback given to
 * Execute marks the end of the whole.
 */
#include <gtest/gtest.h>

#include <map>

#include "core/process/CompositeProcess.h"

namespace {

using namespace core;
using State = Process::State;

// Asynchronous steps that note their start, and complete when the test says so.
struct Steps {
    // The action keeps a pointer to this object, which must outlive the processes. Names must
    // differ within a test, because a second start under the same name replaces the first
    // callback.
    std::function<void(Action)> operator()(const std::string& name) {
        return [this, name](Action done) {
            log += name;
            dones[name] = std::move(done);
        };
    }
    // The callback is taken out before it is called, since the call may start further steps that
    // write to the map. It therefore works once for each start.
    void Finish(const std::string& name) { std::exchange(dones[name], {})(); }
    std::string log;
    std::map<std::string, Action> dones;
};

TEST(Process, TellsItsCompletionOnceAndNeverAfterAKill) {
    int calls = 0;
    auto count = [&] { ++calls; };
    ProcessFactory::CreateEmpty()->Execute(count);
    EXPECT_EQ(calls, 1);

    auto inside = ProcessFactory::FromAsyncAction([](Action done) { done(); });
    inside->Execute(count);
    EXPECT_EQ(calls, 2);
    auto silent = ProcessFactory::CreateEmpty();
    // This silences just a completion inside Execute; the state still becomes Complete.
    silent->skipExecutionCallbackIfCompletedInstantly = true;
    silent->Execute(count);
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(silent->CurrentState(), State::Complete);

    Action done;
    auto killed = ProcessFactory::FromAsyncAction([&](Action d) { done = std::move(d); });
    int kills = 0;
    // Kept in a variable because the subscription lasts as long as this object does.
    auto listening = killed->OnKill.Add([&] { ++kills; });
    killed->Execute(count);
    killed->KillIfIncomplete();
    killed->KillIfIncomplete();
    // A done that comes after the kill, even twice, changes neither the state nor the number of
    // calls.
    done();
    done();
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(kills, 1);
    EXPECT_EQ(killed->CurrentState(), State::Aborted);
}

TEST(Process, LivesOnThroughTheDoneItHandedOut) {
    Action done;
    bool complete = false;
    // The only pointer to the process is a temporary that ends with this statement, so the stored
    // done has to keep the process alive.
    ProcessFactory::FromAsyncAction([&](Action d) { done = std::move(d); })->Execute([&] { complete = true; });
    done();
    EXPECT_TRUE(complete);
}

TEST(Process, LazyOneIsMadeWhenExecutedAndDiesWithItsMaker) {
    Steps steps;
    std::shared_ptr<Process> made;
    auto make = [&] { return made = ProcessFactory::FromAsyncAction(steps("a")); };
    auto lazy = ProcessFactory::CreateLazy(make);
    EXPECT_EQ(made, nullptr);
    lazy->Execute();
    EXPECT_EQ(lazy->GetDebugInfo(), "InProgress > Process \"\"\n    InProgress > Process \"\"");
    // The kill is passed on to the inner process.
    lazy->KillIfIncomplete();
    EXPECT_EQ(made->CurrentState(), State::Aborted);
}

TEST(SerialProcess, RunsItemsInOrderAcrossSynchronousAndLaterCompletions) {
    Steps steps;
    auto serial = std::make_shared<SerialProcess>();
    serial->AddSyncAction([&] { steps.log += "1"; });
    serial->AddAsyncAction(steps("2"));
    serial->AddSyncAction([&] { steps.log += "3"; });
    serial->AddAsyncAction(steps("4"));
    serial->Execute([&] { steps.log += "!"; });
    // "1" completes at once and "2" starts within the same Execute; "3" must wait until "2" is
    // finished.
    EXPECT_EQ(steps.log, "12");
    steps.Finish("2");
    EXPECT_EQ(steps.log, "1234");
    // A synchronous item weighs 0.01 and an asynchronous one 1: with three of four done, 0.01 + 1
    // + 0.01 of 2.02.
    EXPECT_FLOAT_EQ(serial->GetProgress(), 1.02f / 2.02f);
    steps.Finish("4");
    EXPECT_EQ(steps.log, "1234!");
    EXPECT_EQ(serial->GetProgress(), 1);
}

TEST(SerialProcess, LongSynchronousChainNeedsNoStack) {
    auto serial = std::make_shared<SerialProcess>();
    int runs = 0;
    // If each completion called the next item from within itself, this many would overflow the
    // stack; they have to run in a loop.
    for (int i = 0; i < 50000; ++i) serial->AddSyncAction([&] { ++runs; });
    serial->Execute();
    EXPECT_EQ(runs, 50000);
    EXPECT_EQ(serial->CurrentState(), State::Complete);
}

TEST(SerialProcess, KillEndsWhatRunsAndStartsNothingMore) {
    Steps steps;
    auto serial = std::make_shared<SerialProcess>();
    auto& first = serial->AddAsyncAction(steps("1"));
    auto running = first.process, waiting = serial->AddAsyncAction(steps("2")).process;
    serial->Execute([&] { steps.log += "!"; });
    serial->KillIfIncomplete();
    EXPECT_EQ(running->CurrentState(), State::Aborted);
    // An item that never started is aborted along with the running one.
    EXPECT_EQ(waiting->CurrentState(), State::Aborted);
    steps.Finish("1");
    EXPECT_EQ(steps.log, "1");

    auto suicidal = std::make_shared<SerialProcess>();
    // The kill comes from inside an item that then returns normally; that return must start
    // neither the next item nor the completion.
    suicidal->AddSyncAction([&] { suicidal->KillIfIncomplete(); });
    suicidal->AddSyncAction([&] { steps.log += "?"; });
    suicidal->Execute([&] { steps.log += "!"; });
    EXPECT_EQ(steps.log, "1");
}

TEST(SerialProcess, StallsOnAnItemThatWasKilledFromOutside) {
    Steps steps;
    auto serial = std::make_shared<SerialProcess>();
    auto item = serial->AddAsyncAction(steps("1")).process;
    serial->AddAsyncAction(steps("2"));
    serial->Execute();
    // A kill isn't a completion: the serial process neither goes on nor fails, and waits until it
    // is killed itself.
    item->KillIfIncomplete();
    EXPECT_EQ(serial->CurrentState(), State::InProgress);
    EXPECT_EQ(steps.log, "1");
    serial->KillIfIncomplete();
}

TEST(SerialProcess, MayBeDroppedByItsOwnCompletion) {
    Steps steps;
    auto serial = std::make_shared<SerialProcess>();
    serial->AddAsyncAction(steps("1"));
    // Drops the last outside pointer while the process is still at work in Finish, so it must hold
    // itself until it returns.
    serial->Execute([&] { serial.reset(); });
    steps.Finish("1");
    EXPECT_EQ(serial, nullptr);
}

TEST(ParallelProcess, KeepsToItsLimitAndPassesOverAKilledItem) {
    Steps steps;
    auto parallel = std::make_shared<ParallelProcess>();
    // With a limit of zero nothing could ever start.
    EXPECT_THROW(parallel->SetMaxActiveItemCount(0), std::invalid_argument);
    parallel->SetMaxActiveItemCount(2);
    parallel->AddAsyncAction(steps("1"));
    parallel->AddAsyncAction(steps("2"));
    // Killed before the start, it still uses up a turn when one comes free, but the whole doesn't
    // wait for it.
    parallel->AddAsyncAction(steps("3")).process->KillIfIncomplete();
    parallel->AddAsyncAction(steps("4"));
    parallel->Execute([&] { steps.log += "!"; });
    EXPECT_EQ(steps.log, "12");
    steps.Finish("2");  // the killed one takes this turn
    steps.Finish("1");
    EXPECT_EQ(steps.log, "124");
    steps.Finish("4");
    EXPECT_EQ(steps.log, "124!");
}

TEST(ParallelProcess, GoesOnWhenARunningItemIsKilled) {
    Steps steps;
    auto parallel = std::make_shared<ParallelProcess>();
    parallel->SetMaxActiveItemCount(1);
    auto first = parallel->AddAsyncAction(steps("1")).process;
    auto second = parallel->AddAsyncAction(steps("2")).process;
    parallel->Execute([&] { steps.log += "!"; });
    // Unlike in a serial process, a killed item frees its place: "2" starts, and its own kill then
    // completes the whole.
    first->KillIfIncomplete();
    EXPECT_EQ(steps.log, "12");
    second->KillIfIncomplete();
    EXPECT_EQ(steps.log, "12!");
}

TEST(ConditionalProcess, StartsEachItemWhenAllItRequiresAreDone) {
    Steps steps;
    auto graph = std::make_shared<ConditionalProcess>();
    // Added first but run last: the requirements decide, not the order of adding.
    auto& last = graph->AddAsyncAction(steps("d"));
    auto& a = graph->AddAsyncAction(steps("a"));
    auto& b = graph->AddAsyncAction(steps("b"));
    auto& sync = graph->AddSyncAction([&] { steps.log += "s"; });
    auto& c = graph->AddAsyncAction(steps("c")).AddRequirements(a, b);
    // "c" is named twice but must count once, or "d" would wait for ever.
    last.SetWeight(2).AddRequirements(c, sync, c);
    graph->Execute([&] { steps.log += "!"; });
    EXPECT_EQ(steps.log, "abs");
    steps.Finish("b");
    EXPECT_EQ(steps.log, "abs");
    steps.Finish("a");
    EXPECT_EQ(steps.log, "absc");
    // Done are "a", "b" and the synchronous item, 2.01; "c" with 1 and "d" with 2 are open, which
    // makes 5.01.
    EXPECT_FLOAT_EQ(graph->GetProgress(), 2.01f / 5.01f);
    steps.Finish("c");
    steps.Finish("d");
    EXPECT_EQ(steps.log, "abscd!");
}

TEST(ConditionalProcess, SynchronousItemsMayStandBeforeWhatTheyRequire) {
    std::string log;
    auto graph = std::make_shared<ConditionalProcess>();
    auto& first = graph->AddSyncAction([&] { log += "1"; });
    // The first item isn't ready when the graph comes to it, so the graph must return to it after
    // the second has run.
    first.AddRequirements(graph->AddSyncAction([&] { log += "2"; }));
    graph->Execute([&] { log += "!"; });
    EXPECT_EQ(log, "21!");
}

TEST(ConditionalProcess, DisabledItemHandsItsRequirementsOn) {
    Steps steps;
    auto graph = std::make_shared<ConditionalProcess>();
    auto& a = graph->AddAsyncAction(steps("a"));
    auto& b = graph->AddAsyncAction(steps("b")).AddRequirements(a);
    graph->AddAsyncAction(steps("c")).AddRequirements(b);
    // "c" required just "b"; now it takes over what "b" required and waits for "a" instead of
    // starting at once.
    graph->DisableItemForDebug(b);
    graph->Execute();
    EXPECT_EQ(steps.log, "a");
    steps.Finish("a");
    EXPECT_EQ(steps.log, "ac");
    graph->KillIfIncomplete();
}

}  // namespace

/*
 * Switches a state machine between states that append their steps to one string, so a test can
 * compare the order of leaving, running, ending and beginning. That string outlives the tests, so
 * the fixture clears it.
 */
#include <gtest/gtest.h>

#include "Hub.h"
#include "core/state/BaseStateMachine.h"

namespace {

using namespace core;

std::string told;

struct Told final : BaseState {
    using BaseState::BaseState;
    // A slow state keeps the callback, and the switch stays open until the test calls prepared.
    // The cast gives both branches the type void.
    void PrepareToEnter(Action onDone) override { isSlow ? void(prepared = std::move(onDone)) : onDone(); }
    void PrepareToExit() override { Tell("leaves"); }
    void PerformEnter() override { Tell("begins"); }
    void PerformExit() override { Tell("ends"); }
    void Update() override { Tell("runs"); }
    void Tell(const std::string& step) const {
        if (step == fails) throw std::runtime_error("no way");
        told += Type + " " + step + ", ";
    }
    bool isSlow = false;
    Action prepared;
    std::string fails;
};

struct StateMachine : testing::Test {
    StateMachine() { told.clear(); }
    std::string ErrorOf(BaseState& target) {
        try {
            machine.SwitchToState(target);
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    }
    Hub hub;
    Told day{"Day"}, night{"Night"};
    BaseStateMachine machine;
};

TEST_F(StateMachine, LeavesAStateWhenTheNextIsPrepared) {
    machine.SwitchToState(day);
    machine.Activate();
    hub.Run(1);
    night.isSlow = true;
    bool done = false;
    machine.SwitchToState(night, [&] { done = true; });
    EXPECT_EQ(ErrorOf(night), "Another state transition in progress! (Day) -> (Night) Tried to reach Night");
    // The old state still runs while the next one prepares; it ends after that.
    hub.Run(1);
    EXPECT_FALSE(done);
    night.prepared();
    EXPECT_TRUE(done);
    EXPECT_EQ(told, "Day begins, Day runs, Day leaves, Day runs, Day ends, Night begins, ");
    EXPECT_EQ(ErrorOf(night), "Target state must differ from current state! (Night)");
}

TEST_F(StateMachine, TellsWhichStepHasFailedAndMayGoElsewhere) {
    machine.SwitchToState(day);
    night.fails = "begins";
    EXPECT_EQ(ErrorOf(night), "State(Night).Enter failed due error: msg=no way");
    // After a failed enter the old state is current again and no transition is left open, so the
    // next switch is accepted.
    EXPECT_EQ(&machine.CurrentState(), &day);
    machine.SwitchToEmptyState();
    EXPECT_EQ(machine.CurrentState().Type, "Empty");
}

}  // namespace

// How the network and what stands in for the companies around the game behave from now on.
#include "core/util/InternetChecker.h"
#include "devtools/hud/Tool.h"
#include "services/Outside.h"
#include "services/ads/TestAdNetwork.h"
#include "services/purchases/TestStore.h"

namespace devtools {
namespace {

using core::InternetChecker;
using services::TestAdNetwork, services::TestStore;

// The text and the button read the same flag in opposite senses: the button is marked as chosen
// while the flag is false, that is, while the game is cut off.
const NewTool network{
    {.name = "Network",
     .title = "Network",
     .group = Group::Requests,
     .text = [] { return InternetChecker::DebugInternetIsOn ? "As it is" : "Off, for the game"; },
     .buttons = {Press("Switch", Then::Stay, InternetChecker::ToggleDebugInternetConnection).ChosenIf([] {
         return !InternetChecker::DebugInternetIsOn;
     })}}};

// Null where the real one is used, or none.
TestStore* TheStore() {
    // Looked up anew at each call, since the services may not exist yet or may have been replaced.
    // The cast gives null both for an empty store and for one of another class.
    const auto* outside = services::Outside::Instance();
    return outside ? dynamic_cast<TestStore*>(outside->store.get()) : nullptr;
}
TestAdNetwork* Adverts() {
    const auto* outside = services::Outside::Instance();
    return outside ? dynamic_cast<TestAdNetwork*>(outside->adNetwork.get()) : nullptr;
}

template <auto find, class Answer>
Press Choose(const char* title, Answer answer) {
    return Press(title, Then::Stay, [answer] { find()->answer = answer; }).ChosenIf([answer] {
        // All buttons of a tool compare with the one stored answer, so at most one is marked:
        // after "Pay" is pressed, "Ask" no longer is.
        return find()->answer == answer;
    });
}

// Hidden unless the test store is in place, which is what the buttons rely on.
const NewTool testStore{
    {.name = "TestStore",
     .title = "Test store",
     .group = Group::Requests,
     .isVisible = [] { return TheStore() != nullptr; },
     .buttons = {Choose<TheStore>("Ask", TestStore::Answer::Ask), Choose<TheStore>("Pay", TestStore::Answer::Pay),
                 Choose<TheStore>("Cancel", TestStore::Answer::Cancel),
                 Choose<TheStore>("Decline", TestStore::Answer::Decline),
                 Choose<TheStore>("Silent", TestStore::Answer::None)}}};
// Works as the test store above, but each button has to name Adverts as its finder, the same one
// that isVisible asks.
const NewTool testAdverts{{.name = "TestAdverts",
                           .title = "Test adverts",
                           .group = Group::Requests,
                           .isVisible = [] { return Adverts() != nullptr; },
                           .buttons = {Choose<Adverts>("Ask", TestAdNetwork::Answer::Ask),
                                       Choose<Adverts>("Watch", TestAdNetwork::Answer::Watch),
                                       Choose<Adverts>("Skip", TestAdNetwork::Answer::Skip),
                                       Choose<Adverts>("Fail", TestAdNetwork::Answer::Fail),
                                       Choose<Adverts>("Silent", TestAdNetwork::Answer::None)}}};

}  // namespace
}  // namespace devtools

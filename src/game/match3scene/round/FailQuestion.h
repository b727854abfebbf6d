#pragma once

namespace game::match3scene {

class BaseMechView;

// An element would end the round: asks the player whether to pay and go on. The answer is an action like any other, so
// that a replay has it; the mech closes the question when it has been carried out.
void OpenFailQuestion(BaseMechView& view, int answerActionId);

}  // namespace game::match3scene

/*
 * Feeds recorded actions to the input mech, one moment at a time, and collects the log of a round
 * into a Replay. Load copies the recorded settings into the level and sets the first action's
 * time. After that, the caller compares the nearest time stamp with its clock and triggers the
 * actions, until the last one ends playback.
 */
#include "match3/core/ReplayController.h"

#include "match3/core/Level.h"
#include "match3/core/LevelRound.h"
#include "match3/core/Replay.h"
#include "match3/mechs/input/InputMech.h"

namespace match3 {

void ReplayController::Load(Level* level) {
    _loadedLevel = level;
    _playback = level->ReplayForPlayback;
    _nextPlaybackActionIndex = 0;
    if (!_playback) return;
    _playback->ExportDataToLevel(*level);
    if (_levelRound->listener) _levelRound->listener->OnLevelRoundReplayPlaybackStarted();
    // With no actions, playback ends at once, and the listener gets the started and finished calls
    // one after the other.
    if (_playback->inputActionLogItems.empty())
        FinishPlayback();
    else
        _nextPlaybackActionTime = _playback->inputActionLogItems.front().time;
}

void ReplayController::Clear() {
    _loadedLevel = nullptr;
    _playback = nullptr;
}

// Needs playback mode. With actions at 500, 500 and 800, one call triggers the first two and
// leaves 800 as the next time.
void ReplayController::TriggerNearestPlaybackActions(InputMech* inputMech) {
    const int time = _nextPlaybackActionTime;
    while (_nextPlaybackActionTime == time) {
        inputMech->TryTriggerAction(_playback->inputActionLogItems[_nextPlaybackActionIndex].action);
        // Must leave the loop here: FinishPlayback drops the replay, and the index is past its
        // end.
        if (++_nextPlaybackActionIndex == _playback->inputActionLogItems.size()) return FinishPlayback();
        _nextPlaybackActionTime = _playback->inputActionLogItems[_nextPlaybackActionIndex].time;
    }
}

void ReplayController::FinishPlayback() {
    _playback = nullptr;
    if (_levelRound->listener) _levelRound->listener->OnLevelRoundReplayPlaybackFinished();
}

void ReplayController::GetReplay(Replay& outputReplay, const InputMech* inputMech) const {
    outputReplay = {};
    if (!inputMech) return;
    outputReplay.ImportDataFromLevel(*_loadedLevel);
    const auto& items = inputMech->GetActionLogItems();
    outputReplay.inputActionLogItems.assign(items.begin(), items.end());
}

}  // namespace match3

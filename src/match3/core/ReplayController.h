#pragma once
#include <limits>
#include <memory>

namespace match3 {

class InputMech;
class Level;
class LevelRound;
class Replay;

// Plays a level's recorded actions back at their times, and gives the replay of what has happened so far.
class ReplayController {
public:
    explicit ReplayController(LevelRound* levelRound) : _levelRound(levelRound) {}

    void Load(Level* level);  // in playback it puts the recorded seed and start boosts into the level
    void Clear();

    bool IsPlaybackMode() const { return _playback != nullptr; }
    int GetNearestPlaybackActionTimeStamp() const {
        return IsPlaybackMode() ? _nextPlaybackActionTime : std::numeric_limits<int>::max();
    }
    // Triggers all recorded actions of the next time at which there are any.
    void TriggerNearestPlaybackActions(InputMech* inputMech);

    void GetReplay(Replay& outputReplay, const InputMech* inputMech) const;  // empty if no level is loaded

private:
    void FinishPlayback();

    LevelRound* _levelRound;
    const Level* _loadedLevel = nullptr;
    std::shared_ptr<const Replay> _playback;
    size_t _nextPlaybackActionIndex = 0;
    int _nextPlaybackActionTime = 0;
};

}  // namespace match3

#pragma once
#include <optional>

#include "base/Event.h"
#include "match3/core/Level.h"
#include "match3/mechs/score/ScoreMech.h"

namespace game::match3scene {

// Makes points of what the round counts, and stars of the points.
class ScoreController final : public match3::IScoreMechListener {
public:
    Event<> CurrentScoreChangedEvent;  // told when the score has changed

    void Load(match3::ScoreMech* mech, const match3::Level& level);
    void Clear();
    void OnRevertTurnApplied() { OnScoreCountsChanged(); }

    int CurrentScore() const;
    int CurrentStarCount() const { return GetStarCountByScore(CurrentScore()); }
    int StarCountOfWin(int turnsLeft) const;  // what a win is worth now; its celebration may bring more
    int GetStarCountByScore(int score) const;
    int GetScoreByStarCount(int starCount) const;  // the lowest score that earns so many stars

    int Star1Score = 0, Star2Score = 0, Star3Score = 0;

private:
    void OnScoreCountsChanged() override;
    int ScoreOf(const match3::ScoreMech::Counts& c) const;

    match3::ScoreMech* _mech = nullptr;
    int _turnCount = 0;  // the turns that the level grants
    mutable std::optional<int> _currentScore;
};

}  // namespace game::match3scene

/*
 * Turns the counts of the score mech into points, and points into stars by three thresholds fixed
 * in Load. A change of the counts only drops the cached score and tells the listeners; the sum is
 * made when somebody next asks. Load must come before the stars are asked for, and Clear lets go
 * of the mech.
 */
#include "game/match3scene/ScoreController.h"

#include "base/Text.h"
#include "game/library/ControlLibrary.h"
#include "game/match3scene/Match3Scene.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/turn/TurnLevelMech.h"

namespace game::match3scene {
namespace {

const library::ScoreControls& Weights() { return library::ControlLibrary::Instance()->Client()->m3.score; }

// "12:1.5;40:2": the thresholds of level 12 are half as high again. The first entry of a level counts.
float ThresholdFactor(int levelId) {
    for (std::string_view piece :
         text::Split(library::ControlLibrary::Instance()->Client()->levels.hackedStarsOnLevels, ';')) {
        const auto parts = text::Split(piece, ':');
        // Entries that aren't exactly an id and a factor are passed over: "40:2:7" or "x:2"
        // changes nothing.
        if (parts.size() != 2) continue;
        const auto id = text::ToNumber<int>(parts[0]);
        const auto factor = text::ToNumber<float>(parts[1]);
        if (id && factor && *id == levelId) return *factor;
    }
    return 1;
}

}  // namespace

void ScoreController::Load(match3::ScoreMech* mech, const match3::Level& level) {
    _mech = mech;
    _mech->listener = this;
    _turnCount = level.GetMech<match3::TurnLevelMech>()->TurnCount;
    const float factor = ThresholdFactor(level.levelId);
    const int goals = level.GetTotalGoalTargetCount() * Weights().goal;
    const int all = _turnCount * Weights().turnForStars + goals;
    auto threshold = [factor](int score) { return static_cast<int>(factor * static_cast<float>(score)); };
    // With 20 turns, goals worth 3000 and turnForStars at 500, all is 13000 and the thresholds are
    // 5000, 6500 and 13000. A factor of 1.5 makes them 7500, 9750 and 19500.
    Star1Score = threshold(goals + _turnCount * 100);
    Star2Score = threshold(all / 2);
    Star3Score = threshold(all);
    // Told last, when the thresholds are those of the new level.
    OnScoreCountsChanged();
}

void ScoreController::Clear() {
    if (_mech) _mech->listener = nullptr;
    _mech = nullptr;
    _currentScore.reset();
}

void ScoreController::OnScoreCountsChanged() {
    _currentScore.reset();
    CurrentScoreChangedEvent();
}

int ScoreController::CurrentScore() const {
    if (!_currentScore) _currentScore = _mech ? ScoreOf(_mech->counts) : 0;
    return *_currentScore;
}

int ScoreController::StarCountOfWin(int turnsLeft) const {
    // Works on a copy, so the round's own counts stay as they are.
    auto counts = _mech->counts;
    counts.win = 1;
    counts.turn = turnsLeft;
    return std::max(1, GetStarCountByScore(ScoreOf(counts)));  // the last goal may have yet to be counted
}

int ScoreController::ScoreOf(const match3::ScoreMech::Counts& c) const {
    // A forced win is worth just the threshold of the stars it is to bring, so points and stars
    // agree.
    if (_mech->api && _mech->api->GoalMech->IsForcedAllGoalsCompleteForDebug())
        return GetScoreByStarCount(Match3Scene::Instance()->winStarCountForHack);
    const auto& w = Weights();
    // The weight divides here: 20 turns and a weight of 10 give 3000, and a higher weight gives
    // less. Zero means no bonus.
    const int winBonus = w.win == 0 ? 0 : _turnCount * 1500 / w.win;
    return w.turn * c.turn + w.catBomb * c.catBomb + w.bombAndColorBomb * c.bombAndColorBomb +
           w.colorBomb * c.colorBomb + w.line * c.line + w.goal * c.goal + w.match * c.match + w.noGoal * c.noGoal +
           w.bomb * c.bomb + w.lineAndBomb * c.lineAndBomb + w.lineAndColorBomb * c.lineAndColorBomb + w.coin * c.coin +
           c.win * winBonus;
}

int ScoreController::GetScoreByStarCount(int starCount) const {
    return starCount == 1 ? Star1Score : starCount == 2 ? Star2Score : starCount == 3 ? Star3Score : 0;
}

int ScoreController::GetStarCountByScore(int score) const {
    // Reaching a threshold is enough: with 6500 for two stars, 6499 still earns one.
    return score < Star1Score ? 0 : score < Star2Score ? 1 : score < Star3Score ? 2 : 3;
}

}  // namespace game::match3scene

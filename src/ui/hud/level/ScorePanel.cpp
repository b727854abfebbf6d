/*
 * Keeps the score bar and the stars in step with the round's score. Load sets both at once and in
 * silence, and each later change of score goes through OnScoreChanged, which moves the bar over a
 * second and brings new stars in with sparkles and sound. _prevStars counts the stars now lit, so
 * ShowStars touches only those that differ.
 */
#include "ui/hud/level/ScorePanel.h"

#include <algorithm>

#include "core/audio/AudioController.h"
#include "engine/scene/Fields.h"
#include "game/match3scene/Match3Scene.h"
#include "ui/hud/level/LevelInfoPanel.h"

namespace ui {

COMPONENT(ScorePanel, Panel, _slider, _stars, _sparkles)

static auto& Score() { return game::match3scene::LevelRoundView::Instance()->Score; }

void ScorePanel::Load() {
    // Everything is put out first, as ShowStars lights only the stars from _prevStars on and takes
    // the earlier ones for lit.
    _prevStars = 0;
    for (const auto* parts : {&_stars, &_sparkles})
        for (const auto& part : *parts) part->SetActive(false);
    ShowStars(false);
    AnimateBar(0);
}

// An upright one carries the level's number.
void ScorePanel::ClearOnDestroy() {
    Panel::ClearOnDestroy();
    if (auto* number = object.GetInChildren<LevelInfoPanel>()) number->Dispose();
}

void ScorePanel::AttachListeners() {
    listeners += Score().CurrentScoreChangedEvent.Add([this] { OnScoreChanged(); });
}

void ScorePanel::OnScoreChanged() {
    AnimateBar(1);
    ShowStars(true);
}

float ScorePanel::PartOf(int score, int star1, int star2, int star3) {
    float part = 0;
    // With stars at 100, 300 and 600, a score of 200 fills the first third and half of the second,
    // and the last is clamped to 0, which makes 0.5.
    for (const auto& [from, to] : {std::pair{0, star1}, {star1, star2}, {star2, star3}}) {
        const int length = to - from;
        // Two stars at the same score leave a stretch of no length, which is skipped to avoid
        // dividing by zero.
        if (length > 0) part += std::clamp(static_cast<float>(score - from) / static_cast<float>(length), 0.f, 1.f) / 3;
    }
    // The full bar is returned outright, since skipped stretches or rounding could leave the sum
    // short of 1.
    return score >= star3 ? 1 : part;
}

void ScorePanel::AnimateBar(float duration) {
    const auto& score = Score();
    const float part = PartOf(score.CurrentScore(), score.Star1Score, score.Star2Score, score.Star3Score);
    // An older tween would go on writing its own values over the new fill, even where the bar is
    // set at once.
    _tweener.Kill();
    if (duration == 0) return _slider->SetFill(part);
    _tweener = engine::Animate<float>([this] { return _slider->Fill(); },
                                      [this](float fill) { _slider->SetFill(fill); }, part, duration)
                   .SetOwner(this);
}

void ScorePanel::ShowStars(bool withSound) {
    // The limit keeps the index within _stars; _sparkles has to be at least as long.
    const int reached = std::min(Score().CurrentStarCount(), static_cast<int>(_stars.size()));
    while (_prevStars > reached) {  // their turn was taken back
        --_prevStars;
        for (const auto* parts : {&_stars, &_sparkles}) (*parts)[_prevStars]->SetActive(false);
    }
    for (; _prevStars < reached; ++_prevStars) {
        engine::Object& star = *_stars[_prevStars];
        star.SetActive(true);
        if (!withSound) continue;
        _sparkles[_prevStars]->SetActive(true);
        core::AudioController::PlayClip(*this, "star_got", 1, false, core::AudioController::EType::Sound);
        star.transform.SetScale({2, 2, 1});
        ScaleTo(star, 1, 0.35f).SetEase(engine::Ease::OutBack);
    }
}

}  // namespace ui

#pragma once
#include "engine/canvas/Picture.h"
#include "ui/framework/Panel.h"

namespace ui {

// The score, on the way to three stars.
class ScorePanel final : public Panel {
public:
    void Load() override;
    void AttachListeners() override;
    void Clear() override { _tweener.Kill(); }
    void Fields(engine::FieldList& list) override;

    // The part of the bar that a score fills: each star has a third of it.
    static float PartOf(int score, int star1, int star2, int star3);

private:
    void ClearOnDestroy() override;
    void OnScoreChanged();
    void AnimateBar(float duration);
    void ShowStars(bool withSound);

    engine::Ref<engine::Picture> _slider;
    std::vector<engine::Ref<engine::Object>> _stars, _sparkles;  // the stars, and the sparkles of each
    int _prevStars = 0;
    engine::Tween _tweener;
};

}  // namespace ui

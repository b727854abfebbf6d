#include "ui/windows/level/LevelStartOverlay.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"
#include "ui/components/OutOfMovesGoalPanel.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(LevelStartOverlay, Overlay, _title, _conditionTemplate, _content, _opacityGroup, _writing, _bg)

static constexpr float ROLLED_WIDTH = 90;

void LevelStartOverlay::Created() {
    Overlay::Created();
    Hider().ChangeTargetColor({0, 0, 0, 78 / 255.f});
    _width = _bg->rectangle.Size().x;
}

void LevelStartOverlay::Load(const std::string& title, const std::vector<match3::GoalOfLevel>& goals,
                             core::Action closeCallback) {
    _closeCallback = std::move(closeCallback);
    _title->SetText(title);
    while (!_content->Children().empty()) Destroy(_content->Children().back());
    for (const auto& goal : goals) _conditionTemplate->Instantiate(*_content).Get<GoalResultItem>()->Load(goal);
}

engine::Tween LevelStartOverlay::Roll(float width, float duration) {
    engine::Rectangle& paper = _bg->rectangle;
    return core::DOSizeDeltaDbg(&paper, "LevelStartOverlay::Roll", {width, paper.SizeDelta().y}, duration);
}

void LevelStartOverlay::AnimateShowChildren() {
    constexpr float SHOWN_FOR = 0.8f;
    _opacityGroup->SetOpacity(0);
    _writing->SetOpacity(0);
    _bg->rectangle.SetSize({ROLLED_WIDTH, _bg->rectangle.Size().y});
    engine::Sequence show;
    show.Insert(0, core::DOFadeDbg(_opacityGroup.Get(), "LevelStartOverlay::Show", 1, 0.2f));
    show.Insert(0, Roll(_width, 0.5f));
    show.Insert(0.2f, core::DOFadeDbg(_writing.Get(), "LevelStartOverlay::Show", 1, 0.3f));
    show.AppendInterval(SHOWN_FOR);
    _tweener.Kill();
    _tweener = show.SetOwner(this).OnComplete([this] { Hide(); });
}

void LevelStartOverlay::AnimateHideChildren() {
    engine::Sequence hide;
    hide.Insert(0, core::DOFadeDbg(_writing.Get(), "LevelStartOverlay::Hide", 0, 0.2f));
    hide.Insert(0, Roll(ROLLED_WIDTH, 0.4f));
    hide.Insert(0.2f, core::DOFadeDbg(_opacityGroup.Get(), "LevelStartOverlay::Hide", 0, 0.2f));
    _tweener = hide.SetOwner(this).OnComplete([this] { OnAnimateHideDone(); });
}

void LevelStartOverlay::PerformHide() {
    if (_closeCallback) std::exchange(_closeCallback, {})();
}

LevelStartOverlay& ShowLevelStartOverlay(const std::string& title, const std::vector<match3::GoalOfLevel>& goals,
                                         core::Action onDone) {
    auto& overlay = *UiCanvas::Instance()->UpperPart("LevelStartOverlay").Get<LevelStartOverlay>();
    overlay.Load(title, goals, std::move(onDone));
    overlay.Show();
    return overlay;
}

}  // namespace ui

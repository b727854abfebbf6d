#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "engine/scene/Template.h"
#include "match3/mechs/goal/GoalLevelMech.h"
#include "ui/framework/Overlay.h"

namespace ui {

// What a level wants, on a scroll that unrolls for a moment and goes by itself.
class LevelStartOverlay final : public Overlay {
public:
    LevelStartOverlay() { CanCloseByHider = false; }
    void Load(const std::string& title, const std::vector<match3::GoalOfLevel>& goals, core::Action closeCallback);
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void AnimateShowChildren() override;
    void AnimateHideChildren() override;
    void PerformHide() override;
    void ClearAnimation() override { _tweener.Kill(); }
    engine::Tween Roll(float width, float duration);

    engine::Ref<engine::Label> _title;
    std::shared_ptr<const engine::Template> _conditionTemplate;
    engine::Ref<engine::Object> _content;
    engine::Ref<engine::OpacityGroup> _opacityGroup, _writing;
    engine::Ref<engine::Picture> _bg;
    float _width = 0;  // unrolled
    core::Action _closeCallback;
    engine::Tween _tweener;
};

LevelStartOverlay& ShowLevelStartOverlay(const std::string& title, const std::vector<match3::GoalOfLevel>& goals,
                                         core::Action onDone);

}  // namespace ui

#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "engine/scene/Template.h"
#include "match3/mechs/goal/GoalLevelMech.h"
#include "ui/windows/level/ScrollOverlay.h"

namespace ui {

// What a level wants.
class LevelStartOverlay final : public ScrollOverlay {
public:
    void Load(const std::string& title, const std::vector<match3::GoalOfLevel>& goals, core::Action closeCallback);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _title;
    std::shared_ptr<const engine::Template> _conditionTemplate;
    engine::Ref<engine::Object> _content;
};

LevelStartOverlay& ShowLevelStartOverlay(const std::string& title, const std::vector<match3::GoalOfLevel>& goals,
                                         core::Action onDone);

}  // namespace ui

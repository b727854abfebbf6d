#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"

namespace ui {

// A goal in the question whether to leave a level: how much of it is left, or a tick.
class QuitLevelConditionItem final : public engine::Component {
public:
    void Load(const std::string& spritePath, int countLeft);  // shows the goal by a picture of the interface
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Picture> _image, _statusIcon;
    engine::Ref<engine::Label> _counterText;
};

}  // namespace ui

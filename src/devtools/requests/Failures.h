#pragma once
#include "devtools/hud/FormWidget.h"

namespace devtools {

// One of the methods that fail.
class FilterWidgetItem final : public engine::Component {
public:
    void Load(const std::string& text, std::function<void()> onRemoveClick);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _text;
    engine::Ref<engine::Button> _removeButton;
};

// Which requests fail without being asked, once failures are switched on.
class FilterWidget final : public FormWidget {
public:
    void Initialize() override;
    void Fields(engine::FieldList& list) override;
    Refusal Add();

private:
    void AddRow(const std::string& method);

    std::shared_ptr<const engine::Template> _filterItem;
    engine::Ref<engine::Object> _content;
};

}  // namespace devtools

#pragma once
#include <functional>
#include <string>

#include "engine/canvas/Label.h"

namespace engine {
class Template;
}

namespace app {

// A question to whoever plays, above everything else.
class AskPanel final : public engine::Component {
public:
    void SetTitle(const std::string& title) { _title->SetText(title); }
    // Few answers stand below each other, many in columns.
    void AddAnswer(const engine::Template& button, const std::string& text, bool isOneOfMany,
                   std::function<void()> onClick);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _title;
    engine::Ref<engine::Object> _answers, _manyAnswers;
};

}  // namespace app

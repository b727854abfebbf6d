#pragma once
#include "devtools/hud/HUDWidget.h"
#include "devtools/hud/Tool.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Template.h"

namespace devtools {

// The panel that most tools share: a text, fields and buttons, as the tool lists them.
class FormWidget : public HUDWidget {
public:
    static constexpr engine::Color Error{1, 0.5f, 0.5f, 1}, Hint{0.5f, 0.5f, 1, 1};

    // Fields go by their titles.
    const std::string& Typed(const std::string& field) const { return FindField(field).Text(); }
    // The number in that field; if it is none, this ends the action that asks, and the panel says why.
    int Number(const std::string& field) const;
    void SetField(const std::string& field, const std::string& text) { FindField(field).SetText(text); }
    void SetFieldColor(const std::string& field, engine::Color color);

    void SetText(const std::string& text);  // sets the panel's text, for tools without one of their own
    void SetButton(const std::string& title, const std::string& text);
    // Shows a text for so many seconds of real time.
    void Say(const std::string& text, engine::Color color = Error, float seconds = 3);

    void Initialize() override;
    void Draw() override;
    void Fields(engine::FieldList& list) override;

private:
    struct ShownPress {
        const Press* press;
        engine::Ref<engine::Button> button;
    };
    engine::InputField& FindField(const std::string& title) const;
    void Take(const Press& press);
    void ShowButtons();

    engine::Ref<engine::Label> _title, _text, _message;
    engine::Ref<engine::Button> _close;
    engine::Ref<engine::Object> _fields, _buttons;
    std::shared_ptr<const engine::Template> _field, _button;
    std::vector<ShownPress> _presses;
    double _messageEnds = 0;
};

}  // namespace devtools

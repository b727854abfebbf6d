/*
 * Builds a panel from a tool's description and carries out its buttons. Initialize makes one
 * object for each field and button, and Draw then refreshes the text, the message and the state of
 * the buttons. A tap goes through Take, which runs the action and either shows why it was refused
 * or closes what the button asks to close. The widgets keep pointers into the tool's list of
 * buttons, so that list must stay unchanged while the panel lives.
 */
#include "devtools/hud/FormWidget.h"

#include "base/Text.h"
#include "devtools/hud/HUDDelegate.h"
#include "devtools/steps/Step.h"
#include "engine/Clock.h"
#include "engine/scene/Fields.h"

namespace devtools {

COMPONENT(FormWidget, HUDWidget, _title, _close, _text, _fields, _buttons, _message, _field, _button)

void FormWidget::Initialize() {
    const Tool& tool = *ParentNode->tool;
    _title->SetText(tool.title);
    listening += _close->OnClick.Add([this] { ParentNode->DismissWidget(); });
    for (const Field& field : tool.fields) {
        engine::Object& made = _field->Instantiate(*_fields);
        // FindField looks the field up by this name, so titles within a tool should differ.
        made.name = field.title;
        made.GetInChildren<engine::Label>()->SetText(field.title);
        made.GetInChildren<engine::InputField>()->SetText(field.text);
    }
    for (const Press& press : tool.buttons) {
        engine::Object& made = _button->Instantiate(*_buttons);
        made.name = press.title;
        made.GetInChildren<engine::Label>()->SetText(press.title);
        auto* button = made.Get<engine::Button>();
        listening += button->OnClick.Add([this, &press] { Take(press); });
        _presses.push_back({&press, button});
    }
    _fields->SetActive(!tool.fields.empty());
    _buttons->SetActive(!tool.buttons.empty());
    _message->object.SetActive(false);
    // Emptied before onOpen, so that a text set there remains; a tool with a text of its own
    // overwrites it in the Draw that follows.
    SetText("");
    if (tool.onOpen) tool.onOpen(*this);
    Draw();
    KeepInside(rectangle);
}

void FormWidget::Draw() {
    const Tool& tool = *ParentNode->tool;
    if (tool.text) SetText(tool.text());
    if (_message->object.ActiveSelf() && engine::Clock::Instance().RealTime() > _messageEnds)
        _message->object.SetActive(false);
    ShowButtons();
}

void FormWidget::ShowButtons() {
    constexpr engine::Color Usual{0.23f, 0.36f, 0.59f, 1}, Chosen{0.2f, 0.65f, 0.3f, 1};
    for (const ShownPress& shown : _presses) {
        const Press& press = *shown.press;
        // A button without this condition keeps the state that its template gave it.
        if (press.isOffered) shown.button->SetInteractive(press.isOffered(*this));
        shown.button->rectangle.Part<engine::Graphic>()->SetColor(press.isChosen && press.isChosen(*this) ? Chosen
                                                                                                          : Usual);
    }
}

void FormWidget::Take(const Press& press) {
    if (!ParentNode->IsVisible()) return;       // what it is for has gone since the last frame
    const engine::Ref<FormWidget> self = this;  // what is done may end it
    Refusal refusal;
    try {
        // An action can refuse in two ways: by returning a text, or by throwing Failure from
        // deeper down, as Number does. Other exceptions, such as FindField's logic_error, aren't
        // caught here.
        refusal = press.act(*this);
    } catch (const Failure& failure) {
        refusal = failure.what();
    }
    if (!self) return;
    // A refusal leaves the panel open whatever the button's `then` says, so that the input can be
    // corrected.
    if (!refusal.empty()) return Say(refusal);
    if (press.then != Then::Stay) ParentNode->DismissWidgetFromCode();
    // The press belongs to the tool, not to this widget, so it can still be read after the
    // dismissal.
    if (press.then == Then::CloseAll) HUDDelegate::Instance()->CloseHUD();
}

engine::InputField& FormWidget::FindField(const std::string& title) const {
    const engine::Object* field = _fields->Find(title);
    // An unknown title is a mistake in the tool's code, not in what was typed, hence no Failure.
    if (!field) throw std::logic_error("the panel has no field '" + title + "'");
    return *field->GetInChildren<engine::InputField>();
}

void FormWidget::SetFieldColor(const std::string& field, engine::Color color) {
    FindField(field).object.GetInChildren<engine::Label>()->SetColor(color);
}

int FormWidget::Number(const std::string& field) const {
    std::string_view typed = text::Trim(Typed(field));
    // A leading plus is taken off before the conversion, so "+12" is read as "12". The Failure
    // below is caught only in Take, so this method belongs in a button's action and not in onOpen.
    if (typed.starts_with('+')) typed.remove_prefix(1);
    const auto number = text::ToNumber<int>(typed);
    if (!number) throw Failure(fmt::format("{}: \"{}\" isn't a number", field, typed));
    return *number;
}

void FormWidget::SetText(const std::string& text) {
    _text->SetText(text);
    // An empty text hides the label altogether.
    _text->object.SetActive(!text.empty());
}

// Goes by the title in the tool's list, not by what the button shows, so a button can be renamed
// again and again under the same title. An unknown title changes nothing.
void FormWidget::SetButton(const std::string& title, const std::string& text) {
    for (const ShownPress& shown : _presses)
        if (shown.press->title == title) shown.button->object.GetInChildren<engine::Label>()->SetText(text);
}

void FormWidget::Say(const std::string& text, engine::Color color, float seconds) {
    _message->SetText(text);
    _message->SetColor(color);
    _message->object.SetActive(!text.empty());
    // A new message replaces the old one along with its end: said at 100 for 3 seconds, it goes
    // with the first Draw after 103. An empty text hides it at once.
    _messageEnds = engine::Clock::Instance().RealTime() + static_cast<double>(seconds);
}

}  // namespace devtools

/*
 * Turns a log entry into what the console keeps, and shows it in a row that reports taps by the
 * entry's index and times how long it is held.
 */
#include "devtools/log/ConsoleItem.h"

#include "base/Text.h"
#include "devtools/log/ConsoleWidget.h"
#include "engine/Clock.h"
#include "engine/scene/Fields.h"

namespace devtools {

COMPONENT(ConsoleItemView, CanvasPart, label, copyBtn)

static EConsoleType TypeOf(logs::Kind kind) {
    // Whatever is neither information nor a warning counts as an error.
    if (kind == logs::Kind::Info) return EConsoleType::Log;
    return kind == logs::Kind::Warning ? EConsoleType::Warning : EConsoleType::Error;
}

ConsoleItem::ConsoleItem(const logs::Entry& entry)
    : Message(entry.text), StackTrace(entry.trace), Type(TypeOf(entry.kind)) {}

std::string ConsoleItem::StripMessage() const {
    constexpr size_t MESSAGE_LENGTH_LIMIT = 200;
    // Cut first, so that only the part that is shown is searched for line breaks.
    std::string text(text::Prefix(Message, MESSAGE_LENGTH_LIMIT));
    std::ranges::replace(text, '\n', ' ');
    return text;
}

void ConsoleItemView::Created() {
    listening += copyBtn->OnClick.Add([this] {
        _widget->Copy(_index);
        copyBtn->object.SetActive(false);
    });
}

void ConsoleItemView::Load(ConsoleWidget& console, int index, const ConsoleItem& item, engine::Color color,
                           bool isCurrent) {
    // The copy button belongs to the entry, not to the view: it goes when the view gets another
    // index, and stays when the same one is merely refreshed.
    if (std::exchange(_index, index) != index) copyBtn->object.SetActive(false);
    _widget = &console;
    _held = -1;
    label->SetText(item.StripMessage());
    label->SetColor(color);
    rectangle.Part<engine::Graphic>()->SetColor(isCurrent ? engine::Color{0.5f, 0.5f, 0.5f, 0.35f}
                                                          : engine::Color{0, 0, 0, 0.35f});
}

void ConsoleItemView::OnPointerClick(const engine::PointerEvent&) { _widget->Choose(_index); }

void ConsoleItemView::Update() {
    constexpr float LongPress = 1;
    if (_held < 0) return;
    _held += engine::Clock::Instance().Delta();
    if (_held < LongPress) return;
    // Ends the count, so one press brings the button up once: frames of 0.4 seconds reach 1.2 at
    // the third, and the next ones return early.
    _held = -1;
    copyBtn->object.SetActive(true);
}

}  // namespace devtools

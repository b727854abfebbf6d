#pragma once
#include "base/Log.h"
#include "devtools/hud/HUDWidget.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"

namespace devtools {

// The types of entries, in the order in which the console shows their counters.
enum class EConsoleType : uint8_t { Log, Warning, Error };

// What was logged, as the console keeps it.
struct ConsoleItem {
    explicit ConsoleItem(const logs::Entry& entry);
    std::string StripMessage() const;  // the message, as much of it as a row shows
    std::string Whole() const { return Message + "\n" + StackTrace + "\n"; }

    std::string Message, StackTrace;
    EConsoleType Type;
};

class ConsoleWidget;

// One row of the console. Held for a second it offers to copy what it shows.
class ConsoleItemView final : public engine::CanvasPart,
                              public engine::PointerDownHandler,
                              public engine::PointerUpHandler,
                              public engine::PointerClickHandler {
public:
    void Load(ConsoleWidget& console, int index, const ConsoleItem& item, engine::Color color, bool isCurrent);

    void OnPointerDown(const engine::PointerEvent&) override { _held = 0; }
    void OnPointerUp(const engine::PointerEvent&) override { _held = -1; }
    void OnPointerClick(const engine::PointerEvent&) override;
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void Update() override;

    engine::Ref<engine::Label> label;
    engine::Ref<engine::Button> copyBtn;
    engine::Ref<ConsoleWidget> _widget;
    int _index = 0;    // the entry's position in the console's list
    float _held = -1;  // for how many seconds the row has been held; below 0: it isn't held
};

}  // namespace devtools

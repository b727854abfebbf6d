/*
 * Measures the frame rate and the heap in use for two lines beside the game. FactWidget decides
 * when to ask; the frame rate is gathered on each Draw between two askings, while the heap is read
 * at the moment of asking.
 */
#include "devtools/facts/Measures.h"

#include <fmt/format.h>
#include <malloc.h>

#include "devtools/hud/Tool.h"
#include "engine/Clock.h"
#include "engine/scene/Fields.h"

namespace devtools {

COMPONENT(FpsWidget)
COMPONENT(HeapWidget)

void FpsWidget::Draw() {
    if (const float seconds = engine::Clock::Instance().UnscaledDelta(); seconds > 0) {
        // Summing rates gives the mean of the rates: frames of 0.02 and 0.04 seconds count as 50
        // and 25 and show 37.5. This must come before FactWidget::Draw, which may call Fact and so
        // empty both counters.
        _accum += 1 / seconds;
        ++_frames;
    }
    FactWidget::Draw();
}

// Nothing has been counted yet when it opens, or after a pause.
std::string FpsWidget::Fact() {
    if (_frames == 0) return "";
    const float rate = std::exchange(_accum, 0.f) / static_cast<float>(std::exchange(_frames, 0));
    const char* color = rate >= 30 ? "#60ff80" : rate > 10 ? "#ffe060" : "#ff7070";
    return fmt::format("<color={}>{:.1f}</color>", color, rate);
}

void HeapWidget::Initialize() {
    Body().SetInteractive(true);
    listening += Body().OnClick.Add([this] {
        // Trims first, then lets the next Draw write the line without waiting out the period.
        malloc_trim(0);
        AskAnew();
    });
    FactWidget::Initialize();
}

std::string HeapWidget::Fact() {
    constexpr size_t Megabyte = 1 << 20;
    return fmt::format("{}Mb", mallinfo2().uordblks / Megabyte);
}

namespace {
const NewTool fps{{.name = "Fps", .title = "Frames a second", .panel = "FpsPanel", .period = 0.5f}};
const NewTool heap{{.name = "Heap", .title = "Heap", .panel = "HeapPanel", .period = 1}};
}  // namespace

}  // namespace devtools

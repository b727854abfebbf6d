// What there is to know of this build and of the device.
#include <fmt/chrono.h>

#include "core/Config.h"
#include "core/device/Hardware.h"
#include "core/log/Debug.h"
#include "devtools/hud/FormWidget.h"
#include "engine/Clock.h"
#include "engine/Screen.h"
#include "engine/device/Machine.h"
#include "engine/device/Outside.h"
#include "engine/draw/Window.h"
#include "match3/core/M3.h"

namespace devtools {
namespace {

namespace machine = engine::machine;

// HUDDelegate::MakeWidget instantiates a tool's panel by this name, so the assets must have one
// called the same.
constexpr const char* Line = "FactPanel";

std::string BuildDate() {
    const int64_t stamp = core::PreProcessData::BUILD_STAMP;
    // The offset is the one that holds at the stamp itself, not today's. It is added by hand, so
    // the formatting must go through gmtime; a local conversion would add it a second time.
    return fmt::format("{:%Y-%m-%d %H:%M:%S}", fmt::gmtime(stamp + engine::Clock::Instance().LocalOffset(stamp)));
}

std::string ScreenSize() {
    const engine::Vec2 size = engine::Screen::Instance().Size();
    return fmt::format("{:.0f} x {:.0f}", size.x, size.y);
}

std::string Memory() {
    return fmt::format("{}/{} Mb", core::Hardware::Info().UsedRamMemory(), machine::MemoryMegabytes());
}

const NewTool version{{.name = "Version", .panel = "", .text = [] { return fmt::format("v{}", match3::M3::Version); }}};
// FactWidget waits for the period between two askings, so this text is made anew only every 10
// seconds.
const NewTool buildDate{{.name = "BuildDate", .title = "Built", .panel = Line, .text = BuildDate, .period = 10}};
const NewTool graphicsApi{
    {.name = "GraphicsApi", .title = "Graphics", .panel = Line, .text = machine::GraphicsApi, .period = 10}};
const NewTool maxTexSize{{.name = "MaxTexSize",
                          .title = "Largest texture",
                          .panel = Line,
                          .text = [] { return std::to_string(machine::MaxTextureSize()); },
                          .period = 10}};
const NewTool memory{{.name = "Memory", .title = "Memory", .panel = Line, .text = Memory, .period = 10}};
const NewTool screenInfo{{.name = "ScreenInfo", .title = "Screen", .panel = Line, .text = ScreenSize}};

Press SetFrameRate(int rate) {
    // The rate is captured by value because both lambdas outlive this call. The condition compares
    // it with the window's present rate: at 60 it is false for the button "60" and true for "30"
    // and "45".
    return Press(std::to_string(rate), Then::Stay, [rate] { engine::Window::Instance()->SetFrameRate(rate); })
        .If([rate] { return engine::Window::Instance()->FrameRate() != rate; });
}
const NewTool frameRate{
    {.name = "FrameRate", .title = "Frames wanted", .buttons = {SetFrameRate(30), SetFrameRate(45), SetFrameRate(60)}}};

// FormWidget calls this while it opens, after the fields are made, so SetField finds "Id". The
// answer's lambda holds a reference to the panel and must not run once that is gone, which is why
// the panel is handed to While.
void AskForAdvertisingId(FormWidget& panel) {
    engine::Outside::Instance()->GetAdvertisingId(
        While(&panel, [&panel](const std::string& id, bool tracking, const std::string& error) {
            panel.SetText(fmt::format("Tracking: {}", tracking ? "True" : "False"));
            // The tracking state is shown even with an error; the field is filled only without
            // one, and otherwise the reason goes to the log.
            if (error.empty()) return panel.SetField("Id", id);
            logs::Warning("Can't execute Request IDFA, reason: {}", error);
        }));
}
void CopyAdvertisingId(FormWidget& panel) {
    // Takes what stands in the field now, edits by hand included; while it is empty, the clipboard
    // keeps what it had.
    if (const std::string& id = panel.Typed("Id"); !id.empty()) engine::Outside::Instance()->clipboard->Copy(id);
}
const NewTool advertisingId{{.name = "IDFA",
                             .title = "Advertising id",
                             .fields = {{"Id"}},
                             .buttons = {{"Copy", Then::Stay, CopyAdvertisingId}},
                             .onOpen = AskForAdvertisingId}};

}  // namespace
}  // namespace devtools

/*
 * Builds the time stamp and the highlighted lines of the log, with markup tags for colour and
 * bold.
 */
#include "core/log/Debug.h"

#include "engine/Clock.h"

namespace core {

std::string Debug::TimePrefix() { return fmt::format("[{:.2f}s] ", engine::Clock::Instance().RealTime()); }

void Debug::Glt(const std::string& message, const std::string& colorCode, bool bold, const std::string& extraText) {
    std::string open = colorCode.empty() ? "" : "<color=" + colorCode + ">",
                close = colorCode.empty() ? "" : "</color>";
    std::string line = open + (bold ? "<b>#GLT > " + message + "</b>" : "#GLT > " + message) + close;
    constexpr const char* rule = "- - - - - - - - - -";
    // The tags wrap the two rules separately, so the extra text between them stays uncoloured.
    if (!extraText.empty()) line += fmt::format("\n{}{}\n{}\n{}{}", open, rule, extraText, rule, close);
    // Passed as an argument, so braces in a message aren't read as format fields.
    logs::Info("{}", line);
}

}  // namespace core

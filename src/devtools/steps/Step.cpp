/*
 * Keeps the list of steps, finds one by the text that was typed, and runs it. Take cuts the text
 * at the first colon, reads the rest as numbers and hands them to the step's action; what can't be
 * read throws a Failure, while the action's own refusal is returned.
 */
#include "devtools/steps/Step.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/Text.h"

namespace devtools {

// Steps enter themselves while the statics of many files are built, in no fixed order between
// files. A static inside the function exists from the first call on, whoever comes first.
std::vector<const Step*>& Step::All() {
    static std::vector<const Step*> all;
    return all;
}

static Numbers ReadNumbers(std::string_view text) {
    Numbers numbers;
    for (auto part : text::Split(text, ':')) {
        auto number = text::ToNumber<int>(part);
        if (!number) throw Failure(fmt::format("\"{}\" isn't a number", part));
        numbers.push_back(*number);
    }
    return numbers;
}

Refusal Step::Take(game::player::Player& player, std::string_view text) {
    const size_t colon = text.find(':');
    // "win:3:12" gives the name "win" and the rest "3:12". "win:" leaves an empty rest and counts
    // as "win" without numbers.
    const std::string_view name = text.substr(0, colon), rest = colon == text.npos ? "" : text.substr(colon + 1);
    auto step = std::ranges::find(All(), name, [](auto* known) { return std::string_view(known->name); });
    if (step == All().end()) throw Failure(fmt::format("what is {}? See --help", text));
    const Numbers numbers = rest.empty() ? Numbers() : ReadNumbers(rest);
    // For a step without numbers the first character is the closing zero, so the test is false.
    // Adding 1 drops the colon from the message.
    if (numbers.empty() && (*step)->numbers[0] == ':')
        throw Failure(fmt::format("{} wants {}", name, (*step)->numbers + 1));
    return (*step)->_take(player, numbers);
}

std::string Step::Help() {
    // Sorts a copy, so the list itself keeps its order.
    auto steps = All();
    std::ranges::sort(steps, {}, [](auto* step) { return std::string_view(step->name); });
    std::string help;
    for (auto* step : steps) help += fmt::format("  {:24}{}\n", std::string(step->name) + step->numbers, step->help);
    return help;
}

}  // namespace devtools

#pragma once
#include <string>
#include <string_view>

namespace text {

// What another player has typed, as one plain paragraph of at most that many characters: without line breaks, signs
// that can't be seen or turn the direction of writing, and characters that fonts rarely have.
std::string OfPlayer(std::string_view utf8, size_t most);

}  // namespace text

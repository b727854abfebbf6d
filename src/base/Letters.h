#pragma once
#include <string>
#include <string_view>

namespace text {

std::string Upper(std::string_view utf8);  // Latin letters, also with accents, and Russian ones

}  // namespace text

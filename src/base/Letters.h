#pragma once
#include <string>
#include <string_view>

namespace text {

std::string Upper(std::string_view utf8);  // Latin and Cyrillic letters, as Lower has them

}  // namespace text

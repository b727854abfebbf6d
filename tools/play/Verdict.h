#pragma once
#include <string>

// How both players of a Judge fare in so many rounds of a level, in words.
std::string Verdict(const std::string& levelText, int roundCount);

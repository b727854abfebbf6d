#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "match3/core/StartBoostId.h"

// How both players of a Judge fare in so many rounds of a level, in words.
std::string Verdict(const std::string& levelText, int roundCount, const std::vector<match3::StartBoostId>& startBoosts);

// The same in one line, with what lies outside the band that docs/levels.md gives such a level.
std::string VerdictRow(const std::filesystem::path& level, int roundCount,
                       const std::vector<match3::StartBoostId>& startBoosts);

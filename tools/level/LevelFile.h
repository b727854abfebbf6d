#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"

struct LevelDrawing;

// So many of what a mechanic counts.
struct LevelGoal {
    int dmi = 20;  // whose goal it is: the round's
    int smi = 0;   // the mechanic
    int c = 0;     // how many
    int si = 0;    // of plain tiles: the colour
    FIELDS(dmi, smi, c, si)
};

// A level as people write it: settings, the board as LevelDrawing has it, and what else stands on it, each drawn on a
// board of its own. docs/levels.md has an example.
struct LevelFile {
    explicit LevelFile(const std::filesystem::path& file);  // throws, with its name and the line

    int zone = 0;
    int difficulty = 1;  // 1 to 3
    int bonusOf = 0;     // of a bonus level: the level that it hangs on
    std::string text;    // as the game reads it

private:
    bool ReadSetting(const std::vector<std::string_view>& words, LevelDrawing& drawing, std::vector<LevelGoal>& goals);
};

// The text of a level as the game reads it, from a file of either kind: a .level or what was packed of one.
std::string ReadLevelFile(const std::filesystem::path& file);

#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"

struct LevelDrawing;

// So many of what a mechanic counts.
struct LevelGoal {
    int dmi = 20;  // the mechanic that hears of the goal: that of the round's goals
    int smi = 0;   // the mechanic whose things are counted
    int c = 0;     // how many are wanted
    int si = 0;    // which kind of them; for plain tiles the colour
    FIELDS(dmi, smi, c, si)
};

// A level as people write it: settings, the board as LevelDrawing has it, and what else stands on it, each drawn on a
// board of its own. docs/levels.md has an example.
struct LevelFile {
    // Throws if the file has a mistake, with its name and the line.
    explicit LevelFile(const std::filesystem::path& file);

    int zone = 0;
    int difficulty = 1;  // how hard the level is: 1 to 3
    int bonusOf = 0;     // for a bonus level the level beside which it stands
    std::string text;    // the level's text as the game reads it

private:
    bool ReadSetting(const std::vector<std::string_view>& words, LevelDrawing& drawing, std::vector<LevelGoal>& goals);
};

// The text of a level as the game reads it, from a file of either kind: a .level or what was packed of one.
std::string ReadLevelFile(const std::filesystem::path& file);

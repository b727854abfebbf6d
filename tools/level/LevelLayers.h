#pragma once
#include <string>
#include <string_view>
#include <vector>

class Json;
struct LevelDrawing;

// What stands on a level beside its plain and boost tiles, drawn on a board of its own under a line with its name and
// its settings: "rotator delay 2 period 3". Returns its block. Its coloured tiles take their colour off the first
// board.
std::string ReadLayer(const std::vector<std::string_view>& lines, LevelDrawing& board);

// A step of the level's tutorial, drawn under a line `step`: `a` is to be swapped with `b`, a booster takes `1`, and
// then `2` if there is one, and `x` is only lit. Returns what the block `tutorial` has for it.
Json ReadStep(const std::vector<std::string_view>& lines, LevelDrawing& board);

// The mechanic that counts a goal other than plain tiles: "owl", "line". 0 if there is none.
int GoalMechOf(std::string_view element);

std::vector<std::string_view> Words(std::string_view line);
int Number(std::string_view word);  // the number that the word is; throws if it is none

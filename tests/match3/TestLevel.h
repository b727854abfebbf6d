#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Text.h"
#include "level/LevelDrawing.h"

// Levels that go on for as long as a test wants: their goal is out of reach, and there is always a move.
inline constexpr const char* EndlessGoal = R"([{"dmi":20,"smi":40,"c":1000,"si":1}])";

// The move is on a small board beside the drawn one, in rows and columns of its own, out of reach of lines.
inline std::string WithSpareMove(std::string_view drawing) {
    const auto rows = text::Split(drawing, '\n');
    std::string both;
    for (std::string_view row : rows) both += std::string(row) + "###\n";
    const std::string gap(rows.back().size(), '#');
    return both + gap + "#78\n" + gap + "#78\n" + gap + "#87";
}

inline std::string TestLevel(std::string_view drawing, const std::vector<std::string>& blocks = {}) {
    return LevelDrawing{.drawing = WithSpareMove(drawing), .goals = EndlessGoal, .blocks = blocks}.LevelText();
}

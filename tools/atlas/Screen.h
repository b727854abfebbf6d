#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "atlas/Picture.h"

// A picture, a board or a text on a screen, or else a colour over all that stands before it. Places and sizes count in
// pixels of a screen that is 1080 wide, from the top left.
struct ScreenItem {
    std::string picture = {};             // "atlas/name"
    std::vector<std::string> board = {};  // rows of cells: a tile's first letter, '#' an empty cell, ' ' no cell
    std::string text = {};
    std::vector<double> at{0, 0};  // where a picture's pivot stands, or a board's top left corner
    // The size; left out: the picture's own; one number: that of a text or of a board's cells.
    std::vector<double> size = {};
    double turn = 0, opacity = 1;
    std::string color = "#ffffff", outline = {};
    FIELDS(picture, board, text, at, size, turn, opacity, color, outline)
};
struct Screen {
    std::vector<int> size{1080, 1920};
    std::string color = "#1d3a66";
    std::vector<ScreenItem> items;
    FIELDS(size, color, items)
};

// Paints a screen as a device of that width shows it, in grey on request.
void PaintScreen(const Screen& screen, Gallery& gallery, const std::filesystem::path& out, int width,
                 bool grey = false);

// Lays all pictures of a folder beside each other at their real size, on as many screens as they need.
std::vector<Screen> ContactSheet(const std::string& folder, Gallery& gallery);

#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// A level drawn as text, a row a line and a letter a cell:
//
//     1 to 8, A  a plain tile of that colour    ?  one that the painter colours    .  empty    #  no cell
//     - |        a line                         o  a bomb                          *  a colour bomb
//     c          a cat bomb                     $  a coin
//
// Lines and bombs have colour A unless it says otherwise. A row of `v` and `-` above the board says which columns get
// new tiles, and rows above that which tiles come first there, the lowest first:
//
//     21
//     vv-
//     123
//     3..
struct LevelDrawing {
    std::string drawing;
    int turns = 20;
    std::vector<int> colors = {1, 2, 3, 4, 5, 6};
    std::string goals = "[]";              // the goals as JSON
    std::vector<std::string> blocks = {};  // further blocks of the level, each a LevelBlock(...)
    int boostTileColor = 10;               // the colour of lines and bombs; 0: whatever the painter gives them
    // Mechanics whose tiles generators give, too, with their weights; a colour has the weight 1.
    std::vector<std::pair<int, int>> elementWeights = {};

    std::string LevelText() const;
    int RowCount() const;  // the rows of the drawing
    int ColCount() const;
};

int ColorOf(char letter);  // the colour of the tile that the letter stands for; 0 if it is no plain one
std::string LevelBlock(std::string_view id, int version, std::string_view data);

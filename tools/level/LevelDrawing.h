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
    std::string goals = "[]";                              // as JSON
    std::vector<std::string> blocks = {};                  // more of them, each a LevelBlock(...)
    int boostTileColor = 10;                               // 0: whatever the painter gives them
    std::vector<std::pair<int, int>> elementWeights = {};  // mechanics whose tiles generators give too; a colour has 1

    std::string LevelText() const;
    int RowCount() const;  // as drawn
    int ColCount() const;
};

int ColorOf(char letter);  // 0 if it's no plain tile
std::string LevelBlock(std::string_view id, int version, std::string_view data);

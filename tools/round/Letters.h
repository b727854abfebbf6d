#pragma once
#include "match3/core/BoardCell.h"

// What stands on the board of a round, in the letters of a LevelDrawing; `+` for the tiles of board elements.
char LetterOf(const match3::Tile* tile);
char LetterOf(const match3::BoardCell* cell);

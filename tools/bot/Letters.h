#pragma once
#include "match3/core/BoardCell.h"

// What stands on the board of a round, in the letters of a LevelDrawing; board elements' tiles by their colour, or `+`.
char LetterOf(const match3::Tile* tile);
char LetterOf(const match3::BoardCell* cell);

/*
 * Instantiates the JSON reader and writer that the header declares extern.
 */
#include "game/library/LibrariesData.h"

template void json::Read(const Json& from, game::library::LibrariesData& to);
template Json json::Write(const game::library::LibrariesData& from);

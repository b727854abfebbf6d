/*
 * Gives the linker the two JSON instantiations that the header declares extern.
 */
#include "game/player/document/PlayerData.h"

template void json::Read(const Json& from, game::player::PlayerData& to);
template Json json::Write(const game::player::PlayerData& from);

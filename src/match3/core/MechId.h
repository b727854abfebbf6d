/*
 * Gives mechanics fixed compile-time numbers, all different and in rising order. They are plain
 * ints rather than an enum, so they fit wherever a mechId is taken as an int, as in
 * MechApi::FindMech or the state map of MechApiStateData.
 */
#pragma once

namespace match3 {

// The numbers by which levels, replays and everything outside the model name its mechanics.
struct MechId {
    // No mechanic below has the value 0, so it can't be mistaken for one of them.
    static constexpr int NONE = 0;
    // Changing a number would make data stored with the old one name another mechanic or none. The
    // compiler doesn't object to two equal numbers here.
    static constexpr int BOARD = 1;
    static constexpr int INPUT = 10;
    static constexpr int NEARBY_POS_ACTION = 12;
    static constexpr int GRAVITY = 14;
    static constexpr int SWAP = 15;
    static constexpr int GOAL = 20;
    static constexpr int TURN = 21;
    static constexpr int FINISH = 22;
    static constexpr int MAGIC_TIME = 24;
    static constexpr int HIT = 30;
    static constexpr int PRAISE = 31;
    static constexpr int GENERATOR = 32;
    static constexpr int SPAWN = 33;
    static constexpr int MATCH = 34;
    static constexpr int SHUFFLE = 35;
    static constexpr int PAINTER = 37;
    static constexpr int SCORE = 38;
    static constexpr int SIMPLE_TILE = 40;
    static constexpr int LINE = 41;
    static constexpr int BOMB = 42;
    static constexpr int COLOR_BOMB = 43;
    static constexpr int COIN = 44;
    static constexpr int CAT_BOMB = 45;
    static constexpr int COMBO = 50;
    static constexpr int SECONDARY_BLOW = 51;
    static constexpr int BOOST = 52;
    static constexpr int START_BOOST = 53;
    // From here on the numbers run without a gap up to 78.
    static constexpr int RUNE = 60;
    static constexpr int CHAIN = 61;
    static constexpr int SHELL = 62;
    static constexpr int TABLET = 63;
    static constexpr int BLOCK_TILE = 64;
    static constexpr int SAND = 65;
    static constexpr int OWL = 66;
    static constexpr int BUBBLE = 67;
    static constexpr int FOOTING = 68;
    static constexpr int ROTATOR = 69;
    static constexpr int PORTAL = 70;
    static constexpr int TIMER_BOMB = 71;
    static constexpr int SNITCH = 72;
    static constexpr int MOUSE = 73;
    static constexpr int CHAMELEON = 74;
    static constexpr int DIRT = 75;
    static constexpr int CHEST = 76;
    static constexpr int MUMMY = 77;
    static constexpr int TUTORIAL = 78;
};

}  // namespace match3

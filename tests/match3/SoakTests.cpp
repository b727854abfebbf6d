/*
 * Plays many random boards to their end and looks for broken rules rather than for exact results.
 * One test lets a bot play against a referee, the other plays back replays filled with random
 * actions. Both take their boards from RandomLevel, which draws a board and adds element blocks to
 * it, all from one seeded generator. Boards that fail to load are skipped, so each test ends by
 * asking that enough of them were played. The seed is put in the trace of a failure, so that the
 * board can be built again.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <random>

#include "bot/Bot.h"
#include "bot/Elements.h"
#include "bot/Referee.h"
#include "match3/TestRound.h"
#include "match3/core/Replay.h"
#include "match3/core/ReplayData.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/input/InputActions.h"

namespace match3 {
namespace {

// Puts random elements on a random board.
class RandomLevel {
public:
    explicit RandomLevel(unsigned seed) : _random(seed) {
        for (int row = 0; row < 9; ++row) {
            std::string line(Size, '?');
            if (Chance(4)) line[Pick(Size)] = '#';
            _drawing += "\n" + line;
        }
        _drawing = std::string(Size, 'v') + _drawing;
        // The cell numbers leave out the row of v on top, while the text has it, and a line break
        // after each row. Cell 10 is row 1, column 1, and so stands at (1 + 1) * 10 + 1 = 21 in
        // the text. Cells drawn as # don't become free.
        for (int cell = 0; cell < Size * Size; ++cell)
            if (_drawing[static_cast<size_t>((cell / Size + 1) * (Size + 1) + cell % Size)] == '?')
                _free.push_back(cell);
        AddElements();
    }
    std::string Drawing() const { return _drawing; }
    std::vector<std::string> blocks;

private:
    static constexpr int Size = 9;
    // TestRound puts three more columns to the right of the drawing, and the level counts its
    // cells over the full width. Cell 10 of the drawing, row 1 and column 1, is therefore written
    // as 1 * 12 + 1 = 13.
    static constexpr int RowLength = Size + 3;  // with the spare board beside it

    // The count must be at least 1, as 0 - 1 wraps around to the largest size_t. The standard
    // doesn't fix the numbers this distribution gives, so a seed may mean another board with
    // another standard library.
    size_t Pick(size_t count) { return std::uniform_int_distribution<size_t>(0, count - 1)(_random); }
    bool Chance(size_t of) { return Pick(of) == 0; }
    int Cell() {  // each for one element
        const size_t i = Pick(_free.size());
        const int cell = _free[i];
        _free.erase(_free.begin() + static_cast<ptrdiff_t>(i));
        return cell / Size * RowLength + cell % Size;
    }
    // Makes a JSON list of one to five entries from a pattern for a single entry. All three values
    // are passed each time and the pattern uses those it names, so "{p}" gives a list of bare
    // cells. The pattern is known only at run time, hence fmt::runtime, and braces that should
    // stay in the JSON are doubled.
    std::string Cells(const char* format) {
        std::vector<std::string> cells;
        for (size_t count = 1 + Pick(5); count > 0; --count)
            cells.push_back(fmt::format(fmt::runtime(format), fmt::arg("p", Cell()), fmt::arg("l", 1 + Pick(3)),
                                        fmt::arg("c", 1 + Pick(5))));
        return fmt::format("[{}]", fmt::join(cells, ","));
    }
    void Add(const char* name, int version, const std::string& data) {
        blocks.push_back(LevelBlock(name, version, data));
    }
    // All the choices come from the same generator one after the other. An element added, removed
    // or moved here changes what each seed gives from that place on.
    void AddElements() {
        if (Chance(3)) Add("chain", 1, fmt::format(R"({{"elems":{}}})", Cells("{p}")));
        if (Chance(3)) Add("dirt", 1, fmt::format(R"({{"elements":{}}})", Cells(R"({{"p":{p},"l":{l}}})")));
        if (Chance(3)) Add("chest", 6, fmt::format(R"({{"chests":{}}})", Cells(R"({{"p":{p},"l":{l}}})")));
        if (Chance(3)) Add("tablet", 1, fmt::format(R"({{"tablets":{}}})", Cells(R"({{"p":{p},"l":{l}}})")));
        if (Chance(3)) Add("shell", 6, fmt::format(R"({{"shells":{}}})", Cells(R"({{"p":{p},"l":{l},"c":{c}}})")));
        if (Chance(3))
            Add("bubble", 6, fmt::format(R"({{"lvl":2,"genProb":0.1,"maxOnBoard":6,"bubbles":{}}})", Cells("{p}")));
        if (Chance(3)) Add("sand", 1, fmt::format(R"({{"sands":{},"generators":{}}})", Cells("{p}"), Cells("{p}")));
        if (Chance(3)) Add("chameleon", 1, fmt::format(R"({{"cells":{}}})", Cells("{p}")));
        if (Chance(3)) Add("rotator", 1, fmt::format(R"({{"cells":{},"delay":1,"period":2}})", Cells("{p}")));
        if (Chance(3)) Add("footing", 1, fmt::format(R"({{"elements":{}}})", Cells("{p}")));
        if (Chance(3)) Add("owl", 6, fmt::format(R"({{"owls":{}}})", Cells(R"({{"p":{p},"c":{c}}})")));
        if (Chance(3)) Add("rune", 6, fmt::format(R"({{"tiles":{},"receivers":{}}})", Cells("{p}"), Cells("{p}")));
        if (Chance(3)) Add("mouse", 6, fmt::format(R"({{"mice":{},"receivers":{}}})", Cells("{p}"), Cells("{p}")));
        if (Chance(3))
            Add("timer-bomb", 7,
                fmt::format(R"({{"bombs":{},"gen":{{"timer":9}}}})", Cells(R"({{"p":{p},"c":{c},"t":9}})")));
        if (Chance(3))
            Add("snitch", 6,
                fmt::format(R"({{"snitches":{},"gen":{{"total":20,"maxOnBoard":4,"prob":0.5,"cells":{}}}}})",
                            Cells(R"({{"p":{p},"c":{c}}})"), Cells("{p}")));
        if (Chance(3))
            Add("block-tile", 1,
                fmt::format(R"({{"ver":1,"tiles":{},"gen":{{"on":1}}}})", Cells(R"({{"p":{p},"a":{l}}})")));
        if (Chance(3)) Add("mummy", 6, R"({"mummies":[0]})");
    }

    std::mt19937 _random;
    std::string _drawing;
    std::vector<int> _free;
};

// Whatever stands on a board, and whatever the player does, the round comes to an end and keeps its books.
TEST(Soak, RandomLevelsAreWonOrLostWhateverHappens) {
    int loaded = 0;
    for (unsigned seed = 1; seed <= 60; ++seed) {
        SCOPED_TRACE(seed);
        RandomLevel random(seed);
        TestRound test(random.Drawing(), {.seed = static_cast<int>(seed),
                                          .goals = R"([{"dmi":20,"smi":40,"c":40,"si":1}])",
                                          .blocks = random.blocks,
                                          .startBoosts = {static_cast<StartBoostId>(seed % 4)}});
        if (test.loadingResult != 0) continue;  // no colouring without a match
        ++loaded;
        Referee referee;
        referee.Attach(test.api);
        Bot bot(Bot::Style::Wild, static_cast<int>(seed));
        // The limit is in milliseconds of game time. A round that hangs leaves the loop this way
        // and then fails the check of referee.end.
        while (!referee.end && test.round.PassedTime() < 1'000'000) {
            test.Pass(16);
            if (!referee.AwaitsPlayer(test.round)) continue;
            const auto elements = Elements(test.api).Draw();
            // Asks for each cell what a strong hit would do, without hitting. The elements are
            // drawn before and after, so an answer that changes the board is noticed.
            for (BoardCell* cell : test.api->BoardCells())
                test.api->HitMech->WillMakeChangesOnCellHit(cell, &StrongHit);
            ASSERT_TRUE(Elements(test.api).Draw() == elements) << "hits that were only tried";
            auto action = bot.ChooseAction(test.api, referee.question);
            ASSERT_TRUE(action) << "there is always a move";
            test.round.TryTriggerInputAction(action);
        }
        EXPECT_TRUE(referee.end);
        // These hold however the round ended: no lock was taken off more often than it was put on,
        // and a cell and its tile point at each other.
        for (const BoardCell* one : test.api->BoardCells()) {
            EXPECT_GE(one->tileFixLockCount, 0);
            if (one->fixedTile) {
                EXPECT_EQ(one->fixedTile->fixedCell, one);
            }
        }
    }
    EXPECT_GT(loaded, 30);
}

// But for those that end the round.
std::shared_ptr<BaseInputAction> AnyAction(std::mt19937& random) {
    // The digits 0 to 6 stand here twice and so come up more often, which makes small numbers
    // likelier.
    constexpr std::string_view Letters = "00112233445566789ABCDEFFTNHVRDLUZ";
    for (;;) {
        std::string text(40, ' ');
        for (char& letter : text) letter = Letters[random() % Letters.size()];
        const auto action = CreateInputAction(static_cast<int>(random() % InputActionId::DbgWin));
        if (!action || action->id == InputActionId::Exit) continue;
        // The text is random and often doesn't fit the parameters of the action. Then both are
        // thrown away and the loop draws anew, so the caller gets only actions that could be read.
        try {
            ReplayDataReader reader(text);
            action->ReadParams(reader);
            return action;
        } catch (const ReplayDataReader::ReadException&) {
        }
    }
}

// They are pasted, and may have been typed.
TEST(Soak, WhateverReplayCanBeReadCanBePlayed) {
    // One generator serves all the replays, so what a seed's replay holds also depends on how many
    // boards before it were loaded.
    std::mt19937 random(1);
    int played = 0;
    for (unsigned seed = 1; seed <= 200; ++seed) {
        SCOPED_TRACE(seed);
        RandomLevel level(seed);
        TestRound test(level.Drawing(), {.blocks = level.blocks});
        if (test.loadingResult != 0) continue;
        auto replay = std::make_shared<Replay>();
        replay->randomSeed = static_cast<int>(seed);
        // Times never go down, and a step of 0 puts two actions at the same moment. With steps of
        // about 750 on average, a replay gets some 80 actions.
        for (int time = 0; time < 60'000; time += static_cast<int>(random() % 1500))
            replay->inputActionLogItems.push_back({time, AnyAction(random)});
        for (size_t count = random() % 16; count > 0; --count)
            replay->startBoostIds.push_back(static_cast<StartBoostId>(random() % 4));
        // The constructor has already loaded the round once. It has to be cleared and the replay
        // handed to the level before the second load, which may still refuse.
        test.round.Clear();
        test.level.ReplayForPlayback = replay;
        if (test.round.Load(&test.level) != 0) continue;
        ++played;
        // Goes well past the last action, which comes before 60000, so playback must be over
        // afterwards.
        EXPECT_NO_THROW(test.Pass(100'000));
        EXPECT_FALSE(test.round.IsReplayPlaybackMode());
        EXPECT_NO_THROW(test.round.GetEncodedReplay());
    }
    EXPECT_GT(played, 50);
}

}  // namespace
}  // namespace match3

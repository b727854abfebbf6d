// Whole rounds of the board model, without views: played once by the bot, then played back.
#include <malloc.h>

#include <vector>

#include "Bench.h"
#include "bot/Bot.h"
#include "bot/Referee.h"
#include "level/LevelDrawing.h"
#include "match3/core/Level.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/LevelRound.h"
#include "match3/core/MechApi.h"
#include "match3/core/Replay.h"
#include "match3/mechs/score/ScoreMech.h"
#include "match3/mechs/shuffle/ShuffleMech.h"

namespace {

using namespace match3;

constexpr int FrameTime = 16;
constexpr int RoundsPerLevel = 8;

const char* PlainBoard = R"(vvvvvvvvv
?????????
?????????
?????????
?????????
?????????
?????????
?????????
?????????
?????????)";

// Some columns have no generator: they are filled from beside.
const char* BoardWithHoles = R"(vv-vv-vv-vv
???????????
???????????
??#??#??#??
???????????
?#???#???#?
???????????
??##???##??
???????????
???????????)";

// One match, and then no order of the tiles helps: the longest search there is.
const char* HopelessBoard = R"(21345678A
121345678)";

const char* Goals = R"([{"dmi":20,"smi":40,"c":80,"si":1},{"dmi":20,"smi":40,"c":80,"si":2}])";

std::vector<LevelDrawing> Levels() {
    return {{.drawing = PlainBoard, .turns = 30, .goals = Goals},
            {.drawing = PlainBoard, .turns = 30, .colors = {1, 2, 3, 4, 5}, .goals = Goals},
            {.drawing = BoardWithHoles, .turns = 30, .goals = Goals}};
}

// One round, which can be played any number of times.
class Game : Referee {
public:
    Game(const LevelDrawing& drawing, int seed) {
        _level.Import(JsonLevelImporter(drawing.LevelText(), "drawing"));
        _level.RandomSeed = seed;
        Load();
        Bot bot(Bot::Style::Best, seed);
        while (!IsOver()) {
            round.Update(FrameTime);
            if (AwaitsPlayer(round)) round.TryTriggerInputAction(bot.ChooseAction(api, Question::None));
        }
        auto replay = std::make_shared<Replay>();
        round.GetReplay(*replay);
        _replay = replay;
        round.Clear();
    }

    void Load(bool withMoves = true) {
        _level.ReplayForPlayback = withMoves ? _replay : nullptr;
        round.Load(&_level);
        Attach(api);
    }
    bool IsOver() const { return end || question != Question::None; }

    LevelRound round;
    MechApi* api = round.MechApi();

private:
    Level _level;
    std::shared_ptr<const Replay> _replay;
};
using Games = std::vector<std::unique_ptr<Game>>;

struct Totals {
    double modelTime = 0, turns = 0, matches = 0, draws = 0, state = 0;
};

Totals Play(Games& games) {
    Totals totals;
    for (auto& game : games) {
        game->Load();
        while (!game->IsOver()) game->round.Update(FrameTime);
        totals.modelTime += game->round.PassedTime() / 1000.0;
        totals.turns += game->api->TurnMech->TurnsCountBalance().CurrentCount();
        totals.matches += game->api->ScoreMech->counts.match;
        totals.draws += static_cast<double>(game->api->Random().DrawCount());
        totals.state += static_cast<double>(game->api->Random().State());
        game->round.Clear();
    }
    return totals;
}

// The time of every update of a round, each in the best of several runs: what else the machine does counts less.
struct Updates {
    std::vector<double> plain, withReshuffle;
};
void TimeUpdates(Game& game, Updates& updates) {
    std::vector<double> best;
    std::vector<bool> shuffles;
    for (int run = 0; run < 10; ++run) {
        game.Load();
        for (size_t i = 0; !game.IsOver(); ++i) {
            const int shuffleCount = game.api->ShuffleMech->shuffleCount;
            const double time = bench::Time(1, [&] { game.round.Update(FrameTime); });
            if (run == 0) {
                best.push_back(time);
                shuffles.push_back(game.api->ShuffleMech->shuffleCount > shuffleCount);
            }
            best[i] = std::min(best[i], time);
        }
        game.round.Clear();
    }
    for (size_t i = 0; i < best.size(); ++i) (shuffles[i] ? updates.withReshuffle : updates.plain).push_back(best[i]);
}

void ReportTotals(Games& games) {
    Totals totals;
    const double time = bench::BestTime(1, [&] { totals = Play(games); }) / 1000;
    bench::Report("round.realtime_ratio", totals.modelTime / time, "x");
    bench::Report("round.rounds_per_s", static_cast<double>(games.size()) / time, "rounds/s");
    // Should any of these change, a faster build has played other rounds.
    bench::Report("round.turns", totals.turns, "turns");
    bench::Report("round.matches", totals.matches, "matches");
    bench::Report("round.draws", totals.draws, "draws");
    bench::Report("round.state", totals.state, "sum");  // of the generators' last states
}

void ReportUpdates(Games& games) {
    Updates updates;
    for (auto& game : games) TimeUpdates(*game, updates);
    Game hopeless({.drawing = HopelessBoard, .goals = Goals}, 1);
    TimeUpdates(hopeless, updates);
    std::sort(updates.plain.begin(), updates.plain.end());
    std::sort(updates.withReshuffle.begin(), updates.withReshuffle.end());
    bench::Report("round.update16_max_ms", updates.plain.back(), "ms");
    bench::Report("round.update16_p99_ms", updates.plain[updates.plain.size() * 99 / 100], "ms");
    bench::Report("round.reshuffle_max_ms", updates.withReshuffle.back(), "ms");
}

void ReportLoadAndRest(Games& games) {
    double slowest = 0;
    for (auto& game : games) {
        const double time = bench::BestTime(1, [&] {
            game->Load();
            game->round.Clear();
        });
        slowest = std::max(slowest, time);
    }
    bench::Report("round.load_max_ms", slowest, "ms");

    Game& game = *games.front();
    game.Load(false);
    game.round.Update(1000);
    constexpr int FramesInThousandSeconds = 1'000'000 / FrameTime;
    bench::Report("round.idle_ms",
                  bench::BestTime(1,
                                  [&] {
                                      for (int i = 0; i < FramesInThousandSeconds; ++i) game.round.Update(FrameTime);
                                  }),
                  "ms for 1000 s");
    game.round.Clear();
}

// The pools are warm by now.
void ReportMemory(Games& games) {
    long allocations = 0, steps = 0;
    for (auto& game : games) {
        game->Load();
        const long before = bench::Allocations();
        for (; !game->IsOver(); ++steps) game->round.Update(FrameTime);
        allocations += bench::Allocations() - before;
        game->round.Clear();
    }
    bench::Report("round.allocations_per_step", static_cast<double>(allocations) / static_cast<double>(steps), "new");

    const size_t before = mallinfo2().uordblks;
    for (size_t rounds = 0; rounds < 100; rounds += games.size()) Play(games);
    bench::Report("round.memory_growth_kb",
                  (static_cast<double>(mallinfo2().uordblks) - static_cast<double>(before)) / 1024, "kB in 100 rounds");
}

void RunRounds() {
    Games games;
    for (const LevelDrawing& level : Levels())
        for (int seed = 1; seed <= RoundsPerLevel; ++seed) games.push_back(std::make_unique<Game>(level, seed));
    ReportTotals(games);
    ReportUpdates(games);
    ReportLoadAndRest(games);
    ReportMemory(games);
}

const bench::Group group{"round", RunRounds, bench::Log::Off};

}  // namespace

// Full boards that are played by their best moves, cascades, effects and counters included: one of the map's levels,
// and one with all board elements.

#include <algorithm>
#include <filesystem>
#include <string>
#include <vector>

#include "Bench.h"
#include "Places.h"
#include "app/session/Session.h"
#include "engine/Stage.h"
#include "game/match3scene/Match3Scene.h"
#include "level/LevelFile.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/match/MatchMech.h"

namespace {

using game::match3scene::Match3Scene;

void PlayBoard(const std::string& name, const app::FirstLevel& level) {
    const auto user = std::filesystem::temp_directory_path() / "zembrel-bench";
    std::filesystem::remove_all(user);  // each level that is left costs a life
    engine::Stage stage({.width = 540, .height = 960, .hidden = true});
    app::Session game({.content = BuildDir() + "/content", .user = user, .silent = true, .locale = "en"}, level);
    stage.RunUntil([&] { return game.IsPlaying(); });
    for (int i = 0; i < 240; ++i) stage.Run(1 / 60.f);

    std::vector<double> frames;
    int drawCalls = 0;
    for (int i = 0; i < 1200 && Match3Scene::Instance(); ++i) {  // unless it is won before
        match3::MechApi& round = *Match3Scene::Instance()->LevelRound()->MechApi();
        if (round.SystemIsStable())
            if (auto moves = round.MatchMech->GetBestAvailableMoves(); !moves.empty())
                round.InputMech->TryTriggerNearbyPosAction(moves[0].leadCell->Pos(), moves[0].destCell->Pos());
        const double begin = bench::ProcessorMilliseconds();
        stage.Run(1 / 60.f);
        frames.push_back(bench::ProcessorMilliseconds() - begin);
        drawCalls = std::max(drawCalls, stage.window.DrawCalls());
    }
    std::ranges::sort(frames);
    bench::Report((name + ".draw_calls").c_str(), drawCalls, "calls");
    bench::Report((name + ".work_ms").c_str(), frames[frames.size() / 2], "ms");
    bench::Report((name + ".work_p99_ms").c_str(), frames[frames.size() * 99 / 100], "ms");
}

void PlayBoards() {
    PlayBoard("board", {.number = 19, .seed = 1});
    PlayBoard("elements", {.text = ReadLevelFile(SourceDir() + "/content/test.level"), .seed = 1});
}

const bench::Group board{"board", PlayBoards, bench::Log::Off};

}  // namespace

// A full board that is played by its best moves, cascades, effects and counters included.
#include <GLES3/gl3.h>

#include <algorithm>
#include <filesystem>
#include <vector>

#include "Bench.h"
#include "app/level/LevelGame.h"
#include "engine/Stage.h"
#include "game/match3scene/Match3Scene.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/match/MatchMech.h"

namespace {

void RunBoard() {
    const auto user = std::filesystem::temp_directory_path() / "zembrel-bench";
    engine::Stage stage({.width = 540, .height = 960, .hidden = true});
    app::LevelGame game({.content = BUILD_DIR "/content", .user = user, .silent = true}, {19});
    stage.RunUntil([&] { return game.IsPlaying(); });
    for (int i = 0; i < 120; ++i) stage.Run(1 / 60.f);
    glEnable(GL_RASTERIZER_DISCARD);  // everything but the pixels

    std::vector<double> frames;
    int drawCalls = 0;
    for (int i = 0; i < 1200; ++i) {
        match3::MechApi& round = *game::match3scene::Match3Scene::Instance()->LevelRound()->MechApi();
        if (round.SystemIsStable())
            if (auto moves = round.MatchMech->GetBestAvailableMoves(); !moves.empty())
                round.InputMech->TryTriggerNearbyPosAction(moves[0].leadCell->Pos(), moves[0].destCell->Pos());
        frames.push_back(bench::Time(1, [&] { stage.Run(1 / 60.f); }));
        drawCalls = std::max(drawCalls, stage.window.DrawCalls());
    }
    std::ranges::sort(frames);
    bench::Report("board.draw_calls", drawCalls, "calls");
    bench::Report("board.work_ms", frames[frames.size() / 2], "ms");
    bench::Report("board.work_p99_ms", frames[frames.size() * 99 / 100], "ms");
    glDisable(GL_RASTERIZER_DISCARD);
}

const bench::Group board{"board", RunBoard, bench::Log::Off};

}  // namespace

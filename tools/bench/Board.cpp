// Full boards that are played by their best moves, cascades, effects and counters included: one of the map's levels,
// and one with all board elements.

#include <string>

#include "Places.h"
#include "PlayedGame.h"
#include "game/match3scene/Match3Scene.h"
#include "level/LevelFile.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/match/MatchMech.h"

namespace {

using game::match3scene::Match3Scene;

void PlayBoard(const std::string& name, const app::FirstLevel& level) {
    bench::PlayedGame played(level);
    played.Pass(240);
    bench::Frames frames(played.stage);
    for (int i = 0; i < 1200 && Match3Scene::Instance(); ++i) {  // unless it is won before
        match3::MechApi& round = *Match3Scene::Instance()->LevelRound()->MechApi();
        if (round.SystemIsStable())
            if (auto moves = round.MatchMech->GetBestAvailableMoves(); !moves.empty())
                round.InputMech->TryTriggerNearbyPosAction(moves[0].leadCell->Pos(), moves[0].destCell->Pos());
        frames.Run();
    }
    frames.Report(name);
}

void PlayBoards() {
    PlayBoard("board", {.number = 19, .seed = 1});
    PlayBoard("elements", {.text = ReadLevelFile(SourceDir() + "/content/test.level"), .seed = 1});
}

const bench::Group board{"board", PlayBoards, bench::Log::Off};

}  // namespace

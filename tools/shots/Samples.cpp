// Plays the samples of the board elements as tests/match3/rounds has them: at rest, each blow, an undo, the end. Then
// each booster, and what the player may take into a level.
#include <fmt/core.h>

#include <algorithm>

#include "Places.h"
#include "Shots.h"
#include "base/Log.h"
#include "bot/RecordedRound.h"
#include "engine/Random.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "level/LevelFile.h"
#include "match3/mechs/boost/BoostId.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/match/MatchMech.h"

namespace {

using game::match3scene::BoardView;
using game::match3scene::BoostMechView;
using game::match3scene::Match3Scene;
using match3::BoostId;
using match3::GridCell;

class SampleSession : HiddenGame {
public:
    SampleSession(const std::filesystem::path& folder, const std::string& name, const shots::Screen& screen,
                  const app::FirstLevel& level)
        : HiddenGame(folder / shots::User, {},
                     {.width = screen.width,
                      .height = screen.height,
                      .language = shots::Language(),
                      .first = level,
                      .frameSeconds = 1 / 60.f}),
          _album(folder, name + "-" + screen.name) {
        engine::random::Seed(7);
        // The alert ends the wait too. A level that can't be started would otherwise never be
        // playing, and the run would hang here instead of throwing below.
        stage.RunUntil([this] { return game.IsPlaying() || engine::Hand::Find("AlertWindow"); });
        if (!game.IsPlaying()) throw std::runtime_error(name + " can't be shown");
    }

    // Plays the first action, takes it back, and then plays the whole record from its start. Three
    // actions are seen as 1, undo, 1, 2, 3. The record has to hold at least one action.
    void PlayRound(const match3::Replay& replay) {
        const auto& actions = replay.inputActionLogItems;
        hand.Wait(2.2f);
        _album.Shoot(stage, "start");
        // A copy, taken before the first action has drawn any number.
        const match3::M3Randomizer random = Round().MechApi()->Random();
        size_t next = 0;
        Do(actions[next++].action);
        // If the board isn't stable after the first action, the undo is left out and the record
        // goes on with the second action.
        if (Round().MechApi()->SystemIsStable()) {  // and doesn't ask whether to go on
            Undo();
            // The first action is about to be played again and has to draw the same numbers as
            // before. Otherwise other pieces would fall, and the recorded actions after it would
            // no longer fit the board.
            Round().MechApi()->Random() = random;  // an undo doesn't, and the rest is recorded
            next = 0;
        }
        while (next < actions.size()) Do(actions[next++].action);
        hand.Wait(1);
        _album.Shoot(stage, "end");
    }

    // Starts the booster and touches the cells in turn, as a player would, with pictures after
    // each touch.
    void PlayBooster(int boostId, const std::vector<GridCell>& touched) {
        hand.Wait(2.2f);
        BoostMechView& boosters = *BoostMechView::CurrentInstance();
        if (!boosters.CanUseBoost(boostId)) {  // there is no turn to take back yet
            // Any move will do, so the first one suggested is made. A board without moves throws
            // here and counts as a sample that failed.
            const match3::MatchMove move = Round().MechApi()->MatchMech->GetBestAvailableMoves().at(0);
            Round().MechApi()->InputMech->TryTriggerNearbyPosAction(move.leadCell->Pos(), move.destCell->Pos());
            Rest();
            hand.Wait(2);
        }
        boosters.OnPlayerWantsToStartBoostUsage(boostId);
        for (const GridCell& cell : touched) {
            // From the cell to its centre on the board, and through the camera to the point on the
            // screen that the finger presses.
            hand.PressAt(Match3Scene::Instance()->boardCamera->WorldToScreen(BoardView::GetCenterPosition(cell).xy()));
            hand.Release();
            // The last touch sets the booster off and is watched for longer, about 16 pictures
            // against 4 for a touch before it.
            Watch(cell == touched.back() ? 1.6f : 0.4f);
        }
    }

    void Watch(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) {
            hand.Wait(0.1f);
            _album.Shoot(stage, "tenth");
        }
    }

private:
    // Asked for anew at each use and not kept.
    static match3::LevelRound& Round() { return *Match3Scene::Instance()->LevelRound(); }

    void Do(const std::shared_ptr<match3::BaseInputAction>& action) {
        Round().TryTriggerInputAction(action);
        // The waits add up: pictures are taken 0.3, 0.45, 0.65 and 0.95 seconds after the action,
        // closest together where the blow is at its height.
        for (float wait : {0.3f, 0.15f, 0.2f, 0.3f}) {
            hand.Wait(wait);
            _album.Shoot(stage, "blow");
        }
        Rest();
    }
    // Needs a stable board with a turn behind it. The pictures show it before, 0.2 seconds into
    // the undo, and 1.2 seconds after its start.
    void Undo() {
        _album.Shoot(stage, "rest");
        Round().TryTriggerInputAction(match3::InputActionId::RevertTurnBoost);
        hand.Wait(0.2f);
        _album.Shoot(stage, "undo");
        hand.Wait(1);
        _album.Shoot(stage, "undone");
        Rest();
    }
    // An open window counts as rest as well: a board that waits for the player's answer may not
    // become stable until it is given.
    void Rest() {
        hand.WaitUntil(
            [] { return Round().MechApi()->SystemIsStable() || ui::WindowManager::Instance()->HasOpenedWindows(); },
            30);
    }

    shots::Album _album;
};

// What to play and on which level. The session is built from the level first and then handed to
// play, so one sample can be played on several screens.
struct Sample {
    std::string name;
    app::FirstLevel level;
    std::function<void(SampleSession&)> play;
};

void AddRounds(std::vector<Sample>& samples) {
    for (const auto& file : std::filesystem::directory_iterator(SourceDir() + "/tests/match3/rounds")) {
        const std::string name = file.path().stem();
        // The seven letters of this prefix are what substr cuts off below: sample_sand.txt becomes
        // "sand".
        if (!name.starts_with("sample_")) continue;
        const RecordedRound round(file);
        // The seed comes from the record, so the board starts as it did then. The replay is copied
        // into the function, since the round is gone after this pass.
        samples.push_back({name.substr(7),
                           {.text = round.level, .seed = round.replay.randomSeed},
                           [replay = round.replay](SampleSession& session) { session.PlayRound(replay); }});
    }
    // A directory is listed in no certain order. The boosters are added later and so stay behind
    // the rounds, in the order they are written.
    std::ranges::sort(samples, {}, &Sample::name);
    for (const auto& file : std::filesystem::directory_iterator(SourceDir() + "/content/samples")) {
        std::string name = file.path().stem();
        // Level files may have hyphens where the rounds have underscores. Without this, such a
        // level would be reported although it has its round.
        std::ranges::replace(name, '-', '_');
        if (file.path().extension() == ".level" && !std::ranges::count(samples, name, &Sample::name))
            fmt::print("{}: there is no round on it, tests/match3/rounds/sample_{}.txt\n", file.path().string(), name);
    }
}

void AddBoosters(std::vector<Sample>& samples) {
    const app::FirstLevel plain{.number = 3, .seed = 5};
    const app::FirstLevel sandy{.text = ReadLevelFile(SourceDir() + "/content/samples/sand.level"), .seed = 5};
    // Everything is captured by value, because the functions are called long after this one has
    // returned.
    auto add = [&](const char* name, const app::FirstLevel& level, int boostId, const std::vector<GridCell>& touched) {
        samples.push_back({name, level, [=](SampleSession& session) { session.PlayBooster(boostId, touched); }});
    };
    add("whip", plain, BoostId::WHIP, {{3, 3}});
    add("maul", plain, BoostId::MAUL, {{3, 3}});
    add("line-transformer", plain, BoostId::LINE_TRANSFORMER, {{3, 3}});
    // Needs two cells: the first touch is followed by a short watch, the second by the long one.
    add("paw", plain, BoostId::PAW, {{1, 2}, {3, 5}});
    // There is no turn to take back on a fresh board, so PlayBooster makes a move before it.
    add("revert-turn", plain, BoostId::REVERT_TURN, {{3, 3}});
    add("broom", sandy, BoostId::BROOM, {{1, 1}});

    using game::library::BoostLibrary;
    app::FirstLevel equipped = plain;
    // These are taken along into the level, so nothing is touched: the session watches from the
    // first moment how they come in.
    equipped.startBoosts = {BoostLibrary::ID_COIN, BoostLibrary::ID_COLOR_BOMB, BoostLibrary::ID_CAT_BOMB,
                            BoostLibrary::ID_BOMB_AND_LINE};
    samples.push_back({"start-boosts", equipped, [](SampleSession& session) { session.Watch(2.4f); }});
}

// One of them, or all.
void Play(const std::filesystem::path& folder, const shots::Group::Arguments& names) {
    std::vector<Sample> samples;
    AddRounds(samples);
    AddBoosters(samples);
    std::vector<std::string> known;
    for (const Sample& sample : samples) known.push_back(sample.name);
    // Checked before the first session, so a wrong name isn't noticed only after a long run.
    shots::CheckNames(names, known);
    bool hasFailed = false;
    for (const Sample& sample : samples)
        for (const auto& screen : shots::Screens) try {
                // Only the first name chooses; without one, every sample is played.
                if (!names.empty() && names[0] != sample.name) continue;
                SampleSession session(folder, sample.name, screen, sample.level);
                sample.play(session);
            } catch (const std::exception& error) {
                // One failure doesn't stop the rest. It is logged and remembered, and the group
                // fails at the end, when all the others have their pictures.
                logs::Error("{}", error.what());
                hasFailed = true;
            }
    if (hasFailed) throw std::runtime_error("not all could be shown");
}

const shots::Group samples{"samples", "[NAME]", Play};

}  // namespace

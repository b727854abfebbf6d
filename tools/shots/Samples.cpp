// Plays the samples of the board elements as tests/match3/rounds has them: at rest, each blow, an undo, the end.
#include <algorithm>

#include "Shots.h"
#include "app/level/LevelGame.h"
#include "base/Log.h"
#include "engine/Random.h"
#include "game/match3scene/Match3Scene.h"
#include "match3/mechs/input/InputActions.h"
#include "play/RecordedRound.h"

namespace {

using game::match3scene::Match3Scene;

class Session {
public:
    Session(const std::filesystem::path& folder, const std::string& name, const shots::Screen& screen,
            const RecordedRound& recorded)
        : _album(folder, name + "-" + screen.name),
          _stage({.title = name, .width = screen.width, .height = screen.height, .hidden = true}),
          _game({.content = BUILD_DIR "/content", .user = folder / "user", .silent = true},
                {.text = recorded.level, .seed = recorded.replay.randomSeed}),
          _actions(recorded.replay.inputActionLogItems) {
        engine::random::Seed(7);
        _stage.RunUntil([this] { return _game.IsPlaying() || engine::Hand::Find("Dialog"); });
        if (!_game.IsPlaying()) throw std::runtime_error(name + " can't be shown");
    }

    void Play() {
        _hand.Wait(2.2f);
        _album.Shoot(_stage, "start");
        const match3::M3Randomizer random = Round().MechApi()->Random();
        Do(_actions[0].action);
        Undo();
        Round().MechApi()->Random() = random;  // an undo doesn't, and the rest is recorded
        for (const auto& [time, action] : _actions) Do(action);
        _hand.Wait(1);
        _album.Shoot(_stage, "end");
    }

private:
    static match3::LevelRound& Round() { return *Match3Scene::Instance()->LevelRound(); }

    void Do(const std::shared_ptr<match3::BaseInputAction>& action) {
        Round().TryTriggerInputAction(action);
        for (float wait : {0.3f, 0.15f, 0.2f, 0.3f}) {
            _hand.Wait(wait);
            _album.Shoot(_stage, "blow");
        }
        Rest();
    }
    void Undo() {
        _album.Shoot(_stage, "rest");
        Round().TryTriggerInputAction(std::make_shared<match3::PlainAction>(match3::InputActionId::RevertTurnBoost));
        _hand.Wait(0.2f);
        _album.Shoot(_stage, "undo");
        _hand.Wait(1);
        _album.Shoot(_stage, "undone");
        Rest();
    }
    void Rest() {
        _hand.WaitUntil([] { return Round().MechApi()->SystemIsStable(); }, 30);
    }

    shots::Album _album;
    engine::Stage _stage;
    engine::Hand _hand{_stage, 1 / 60.f};
    app::LevelGame _game;
    std::vector<match3::InputActionLogItem> _actions;
};

// One of them, or all.
void Play(const std::filesystem::path& folder, const shots::Group::Arguments& names) {
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_DIR "/tests/match3/rounds"))
        if (file.path().filename().string().starts_with("sample_" + (names.empty() ? "" : names[0] + ".")))
            files.push_back(file);
    std::ranges::sort(files);
    for (const auto& file : files)
        for (const auto& screen : shots::Screens) try {
                Session(folder, file.stem().string().substr(7), screen, RecordedRound(file)).Play();
            } catch (const std::exception& error) {
                logs::Error("{}", error.what());
            }
}

const shots::Group samples{"samples", "[NAME]", Play};

}  // namespace

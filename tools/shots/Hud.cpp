// The panels around map and level in each of their states, on screens of all shapes.
#include <algorithm>

#include "Shots.h"
#include "app/session/Session.h"
#include "engine/Random.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/LiveController.h"
#include "level/LevelFile.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/windows/RewardGetOverlay.h"

namespace {

using engine::Hand;
using game::match3scene::Match3Scene;

// From 5 to 4 up to 21 to 9, where a cut-out takes some room; 1,080 pixels on the short side, like phones.
constexpr struct {
    const char* name;
    int longSide, cutOut;
} Shapes[] = {{"5-4", 1350, 0}, {"16-9", 1920, 0}, {"21-9", 2520, 96}};

class Panels {
public:
    Panels(const std::filesystem::path& folder, const std::string& name, engine::Vec2 size, engine::Vec2 cutOut,
           const shots::Group::Arguments& states)
        : _states(states),
          _isUpright(size.y > size.x),
          _album(folder, "hud-" + name),
          _stage({.width = static_cast<int>(size.x), .height = static_cast<int>(size.y), .hidden = true}),
          _game({.content = BUILD_DIR "/content", .user = folder / "user", .silent = true, .locale = "en"},
                {.playsAtOnce = true}) {
        engine::Screen::Instance().SetInsets({cutOut.x, 0}, {0, cutOut.y});
        engine::random::Seed(7);
        _stage.RunUntil([this] { return _game.IsPlaying(); });
        _hand.Wait(1);
    }
    ~Panels() { engine::Screen::Instance().SetInsets({}, {}); }

    void OnTheMap() {
        Shoot("map");
        _player.SetLevel(23, 2);
        _hand.Tap("Compass");
        _hand.Wait(1);
        Shoot("navigator");
        _hand.Tap("Compass");
        _hand.Wait(0.7f);
        _player.Lives()->ChangeLiveDatas(-5);
        _hand.Wait(0.3f);
        Shoot("no-lives");
        _player.Lives()->AddInfiniteLives(90);
        _hand.Wait(0.3f);
        Shoot("endless-lives");
        game::player::Drops reward = game::player::Drops::CreateMoneyDrop(50);
        reward.boosts = {game::player::BoostDropItem(game::library::BoostLibrary::ID_WHIP, 2)};
        ui::ShowRewardGetOverlay(reward, {}, {});
        _hand.Wait(2);
        _hand.Tap("AllGoalCompleteOverlay/Take");
        _hand.Wait(0.8f);
        Shoot("reward-flies");
        _hand.Wait(3);
        Shoot("reward-landed");
    }
    void InALevel() {
        _player.Boosts()->ChangeBoostData(game::library::BoostLibrary::ID_BROOM, 1, false);
        game::match3scene::ILevelGame::Instance()->TryStartLevel(
            {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[42],
             .levelText = ReadLevelFile(SOURCE_DIR "/tools/shots/hud.level")});
        _stage.RunUntil([] { return Hand::Find("LevelStartOverlay") != nullptr; });
        _hand.Wait(0.7f);
        Shoot("banner");
        _stage.RunUntil([] { return Match3Scene::Instance()->LevelRoundIsLoaded(); });
        _hand.Wait(1);
        Shoot("goals");
        const char* whip = _isUpright ? "LevelBoostPanelVertical/1" : "LevelBoostPanelHorizontal/1";
        _hand.Tap(whip);
        _hand.Wait(0.7f);
        Shoot("booster");
        _hand.Tap(whip);
        _hand.Tap("Settings");
        _hand.Wait(0.7f);
        Shoot("settings");
        _hand.Tap("Settings");
        PassTurnsUntil(4);
        _hand.Wait(0.9f);
        Shoot("few-turns");
        PassTurnsUntil(0);
        _hand.WaitUntil([] { return Hand::Find("OutOfTurnsWindow") != nullptr; }, 20);
        _hand.Wait(0.7f);
        _hand.Tap("OutOfTurnsWindow/Buy");
        _hand.Wait(0.55f);
        Shoot("turns-added");
        _hand.Wait(1);
        Trigger(match3::InputActionId::DbgWin);
        _hand.WaitUntil([] { return Hand::Find("MagicTimeOverlay") != nullptr; }, 20);
        _hand.Wait(0.5f);
        Shoot("magic-time");
    }

private:
    static void Trigger(int action) {
        Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(std::make_shared<match3::PlainAction>(action));
    }
    void PassTurnsUntil(int left) {
        auto turns = [] { return Match3Scene::Instance()->LevelRound()->MechApi()->TurnMech->TurnsCountBalance(); };
        _hand.WaitUntil(
            [&] {
                if (turns().LeftCount() > left) Trigger(match3::InputActionId::DbgEmptyTurn);
                return turns().LeftCount() <= left;
            },
            60);
    }
    void Shoot(const std::string& state) {
        if (_states.empty() || std::ranges::count(_states, state) > 0) _album.Shoot(_stage, state);
    }

    const shots::Group::Arguments& _states;
    bool _isUpright;
    shots::Album _album;
    engine::Stage _stage;
    Hand _hand{_stage, 1 / 30.f};
    app::Session _game;
    game::player::Player& _player = *game::player::Player::Instance();
};

const shots::Group hud{"hud", "[STATE...]", [](const auto& folder, const auto& states) {
                           for (const auto& [name, longSide, cutOut] : Shapes) {
                               const auto length = static_cast<float>(longSide), room = static_cast<float>(cutOut);
                               for (const bool upright : {true, false}) {
                                   std::filesystem::remove_all(folder / "user");
                                   Panels panels(folder, std::string(name) + (upright ? "-upright" : "-lying"),
                                                 upright ? engine::Vec2{1080, length} : engine::Vec2{length, 1080},
                                                 upright ? engine::Vec2{0, room} : engine::Vec2{room, 0}, states);
                                   panels.OnTheMap();
                                   panels.InALevel();
                               }
                           }
                       }};

}  // namespace

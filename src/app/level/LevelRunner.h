#pragma once
#include <memory>

#include "app/level/LevelHud.h"
#include "core/Action.h"
#include "game/assets/GameAssetsController.h"
#include "game/levels/LevelImporterController.h"
#include "game/match3scene/Match3Scene.h"

namespace app {

// Plays one level after the other: after a win the next one, after a loss the same again. It stands in for what will
// decide that one day:
//
//   LevelRunner        the app's states and curtains, the player's progress and lives, the windows after a level
//   LevelHud           the level's panels, overlays and windows
//   LocalSettings      what the player's document keeps for this device (GameHost.cpp)
//   NoWeb              the content network (GameHost.cpp)
class LevelRunner final : public game::match3scene::Match3Scene::Game {
public:
    explicit LevelRunner(int firstLevel);
    ~LevelRunner() override;

    Life life;
    bool IsPlaying() const { return _scene && _scene->IsActive(); }

private:
    void OnLevelRoundFinished(match3::FinishMechFinishReason reason) override;
    void ShowResult(bool isVictory);
    void ShowFailure(const std::string& why);  // and offers another try
    void LoadLevel(int number);
    std::string Title() const;  // "Level 7"
    void Play(const match3::JsonLevelImporter& importer, game::match3scene::SpritePtr background);

    engine::Ref<engine::Object> _sceneObject, _hudObject;
    LevelHud* _hud = nullptr;
    std::unique_ptr<game::match3scene::Match3Scene> _scene;
    int _level = 0;

    engine::Http _http;
    game::levels::WebLevelLoadingManager _downloads{[] { return true; }};
    game::levels::LevelImporterController _levels{_downloads, [](auto&) { return ""; }};  // there is no network yet
    std::unique_ptr<game::levels::BaseLevelImporterLoader> _loader;
    engine::Vec2 _screen;
    Subscriptions _listeners;
};

}  // namespace app

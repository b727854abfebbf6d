#pragma once
#include <memory>

#include "app/level/Curtain.h"
#include "app/level/FirstLevel.h"
#include "app/level/LevelHud.h"
#include "app/level/Progress.h"
#include "game/match3scene/Match3Scene.h"
#include "game/scenes/SceneController.h"

namespace app {

// Plays one level after the other: after a win the next one, after a loss the same again. It stands in for what will
// decide that one day:
//
//   LevelRunner        the app's states, the player's level results and lives, the windows after a level, the tutorial
//   Progress           what the player has reached
//   LevelHud           the level's panels, overlays and windows
//   Curtain            the curtains between map and level
//   LocalSettings      what the player's document keeps for this device (GameHost.cpp)
//   NoWeb              the content network, also for level files (GameHost.cpp)
class LevelRunner final : public game::match3scene::ILevelGame {
public:
    explicit LevelRunner(const FirstLevel& first);
    ~LevelRunner() override;

    Life life;
    bool IsPlaying() const { return _scenes.CurrentScene() != nullptr; }

private:
    bool IsLevelComplete(const game::library::LevelLibItem& level) const override;
    void SetStartBoostExperienced(int) override {}
    void OnLevelStarted(const game::library::LevelLibItem&) override {}
    bool StartTutorial(const game::library::LevelLibItem&) override { return false; }
    int DebugSeed() const override { return _debugSeed; }
    void SetPlayedLevelSeed(int seed) override;
    void OnLevelNotLoaded(const std::string& why) override;  // offers another try
    void FinishLevel(const game::match3scene::LevelResult& result) override;
    void ShowAfterLevel(const game::match3scene::LevelResult& result, std::function<void(Next)> onDone) override;
    void TryStartLevel(const game::match3scene::StartLevelEventData& data) override;
    void OnMatch3ScreenDone() override {}  // there is nowhere to go yet

    void SwitchToLevel(const game::match3scene::StartLevelEventData& data);
    void ShowResult(const game::match3scene::LevelResult& result, const std::function<void(Next)>& onDone);

    Progress _progress;
    game::scenes::SceneController _scenes;
    engine::Ref<LevelHud> _hud;
    engine::Ref<Curtain> _curtain;
    int _debugSeed;
    Subscription _booster;  // picked again and again, for developers
};

}  // namespace app

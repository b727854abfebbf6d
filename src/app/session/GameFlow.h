#pragma once
#include <memory>
#include <string>

#include "app/session/AfterLevel.h"
#include "app/session/FirstLevel.h"
#include "app/session/MapPopups.h"
#include "engine/canvas/OpacityGroup.h"
#include "game/app/App.h"
#include "game/player/settings/SettingsController.h"
#include "game/shared/IApp.h"
#include "ui/components/rewards/GameHudDropController.h"
#include "ui/components/rewards/GameHudPriceController.h"
#include "ui/hud/level/LevelHud.h"
#include "ui/hud/map/MapHud.h"
#include "ui/windows/screen/ComicsOverlay.h"

namespace app {

// What map, level and endless event ask of the game around them: its windows, panels and curtains, what a level costs,
// and what the player has. App moves between them.
class GameFlow final : public game::app::App {
public:
    GameFlow(const FirstLevel& first, MapPopups& mapPopups);
    ~GameFlow() override;

    void TryPlayCertainLevel(const game::shared::LevelWish& wish);
    const std::string& WhyNoFirstLevel() const { return _whyNoFirstLevel; }  // it can't be played; empty: it can

private:
    using LevelLibItem = game::library::LevelLibItem;

    static game::match3scene::StartLevelEventData AskedLevel(const FirstLevel& first);

    void CloseCurtain(ETransitionType type, core::Action onClosed) override;
    void OpenCurtain(core::Action onOpening) override;
    std::optional<game::match3scene::StartLevelEventData> LevelBeforeMap() const override;
    bool TryTakeStart(const game::match3scene::StartLevelEventData& data) override;
    engine::SpritePtr EventPicture() const override;
    void TellLevelNotLoaded(const std::string& why, core::Action onClosed) override;

    // ---- What the level asks
    bool IsLevelComplete(const LevelLibItem& level) const override;
    void SetStartBoostExperienced(int boostId) override;
    void OnLevelStarted(const LevelLibItem& level) override;
    bool StartTutorial(const LevelLibItem& level) override;
    int DebugSeed() const override { return game::player::SessionGameSettings::DebugSetSeed; }
    void SetPlayedLevelSeed(int seed) override;
    void KeepWin() override { _afterLevel.KeepWin(); }
    void FinishLevel(const game::match3scene::LevelResult& result) override;
    void ShowAfterLevel(const game::match3scene::LevelResult& result, std::function<void(Next)> onDone) override;

    // ---- What the map asks
    int CurrentLevelOrder() const override;
    int RawCurrentLevelOrder() const override;
    int LastPlayedLevelId() const override;
    int GetStars(const LevelLibItem& level) const override;
    bool IsAvailable(const LevelLibItem& level) const override;
    bool IsBonusLevelPassed(const LevelLibItem& level) const override { return IsLevelComplete(level); }
    bool IsMapCovered() const override;
    void SetComicsShowed(bool showed) override;
    void OpenStatue(const game::library::StatueLibItem& statue, bool fromMap) override;
    void ShowMapUI() override { _mapHud.Show(); }
    void ShowMapPopups() override { _mapPopups.ShowMapPopups(); }
    void HideMapUI() override;
    void ShowEventUI() override;
    void HideEventUI() override { HideMapUI(); }
    void LockCanvas(bool locked) override { _canvas->SetInteractive(!locked); }
    void ShowTextPopup(const std::string& text, engine::Vec2 screenPoint) override;
    void ShowNewZoneComics(const game::library::ZoneLibItem& zone) override;
    void OpenInternetAlert(std::function<void()> onClosed) override;
    void OpenBundlesDownload(std::function<void()> onRepeat, std::function<void(bool plays)> onClosed) override;

    void GoBack();

    MapPopups& _mapPopups;
    AfterLevel _afterLevel;
    ui::GameHudDropController _rewards;  // brings rewards that fly to their counters
    ui::GameHudPriceController _payments;
    ui::MapHud _mapHud;
    ui::LevelHud _hud;
    engine::Ref<engine::OpacityGroup> _canvas;
    engine::Ref<ui::ComicsOverlay> _comics;  // the comic that covers the scene in place of the curtain
    bool _comicsWaits = false;
    std::string _whyNoFirstLevel;
    Subscription _darkness;  // keeps the screen dark behind windows that have closed, until a curtain covers the scene
    Subscription _backKey, _bank;
    Subscription _booster;  // picks a developer's booster again after each use
};

}  // namespace app

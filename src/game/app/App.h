#pragma once
#include <memory>
#include <optional>

#include "game/map/IMapGame.h"
#include "game/match3scene/ILevelGame.h"
#include "game/scenes/SceneController.h"

namespace game::app {

// Moves the game between its scenes. It either plays one, or is on its way to another one behind a curtain; on the way
// nothing else can begin, and nothing is spent.
//
//     starting -> scenePlaying (the map) <-> match3SceneTransition, mapSceneTransition, autoEvent
//
// What stands around the scenes, and what a player has, is up to whoever derives from it.
class App : public match3scene::ILevelGame, public map::IMapGame {
public:
    Life life;
    // With the welcome screen, which leads to the map once the player has seen enough of it.
    void Start(bool playsAtOnce);
    // With neither of them, for developers. A level that is too dear leads to the map, too.
    void Start(const match3scene::StartLevelEventData& firstLevel);
    bool IsScenePlaying() const { return _playingScene != nullptr; }
    Signal OnFirstScene;  // told when the first scene has been on the screen

    void TryStartLevel(const match3scene::StartLevelEventData& data) final;
    void OnMatch3ScreenDone() final;                      // leads back to where the level was begun
    void OnLevelNotLoaded(const std::string& why) final;  // leads to the map, behind the same curtain

    void OnChangeLocationManual() final { LeaveToMap(ETransitionType::ComicsSimple); }
    void OnChangeLocationLastLevel() final { LeaveToMap(ETransitionType::ComicsLastLevel); }
    void OnChangeLocationNavigator() final { LeaveToMap(ETransitionType::Simple); }
    void TryShowAutoEvent() final;
    void OnHardcoreEventDone() final { LeaveToMap(ETransitionType::Simple); }
    bool IsMapBeingPlayed() const final;
    bool IsEventBeingPlayed() const;

protected:
    enum class ETransitionType { Simple, ComicsSimple, ComicsLastLevel, Match3 };

    void DisposeScenes();  // to be called first when the game ends, while all that the scenes talk to is still there

    // Both may be asked for what is already so.
    virtual void CloseCurtain(ETransitionType type, core::Action onClosed) = 0;
    virtual void OpenCurtain(core::Action onOpening) = 0;  // `onOpening`: the scene may begin to play

    // The level that a new player sees before the map; nothing: the map comes first.
    virtual std::optional<match3scene::StartLevelEventData> LevelBeforeMap() const = 0;
    // Takes what the level costs; false: the player can't pay it.
    virtual bool TryTakeStart(const match3scene::StartLevelEventData& data) = 0;
    // The picture of the endless event's place; null: it can't be shown.
    virtual engine::SpritePtr EventPicture() const = 0;
    virtual void TellLevelNotLoaded(const std::string& why, core::Action onClosed) = 0;

private:
    void LeaveToMap(ETransitionType type);
    void GoToLevel(const match3scene::StartLevelEventData& data);
    void GoToMap(ETransitionType type);
    void GoTo(const char* state, ETransitionType type, const std::shared_ptr<core::Process>& preparation);
    std::shared_ptr<core::Process> PrepareMap();
    std::shared_ptr<core::Process> PrepareScene(const char* sceneName, engine::Assets& assets,
                                                std::function<void(scenes::BaseScene&)> tell);
    void Welcome(bool playsAtOnce);
    void BeginToPlay();
    void PlayPreparedScene();

    scenes::SceneController _scenes;
    engine::Ref<scenes::BaseScene> _playingScene;   // the scene that is played; null while a transition runs
    engine::Ref<scenes::BaseScene> _preparedScene;  // the scene to which the transition leads
    std::shared_ptr<core::Process> _transition;
};

}  // namespace game::app

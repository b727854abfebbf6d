#pragma once
#include <array>
#include <memory>
#include <string>

#include "base/InstanceOf.h"
#include "core/audio/AudioController.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "game/levels/LevelImporterLoaders.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/match3scene/ILevelGame.h"
#include "game/match3scene/M3EngineDebugger.h"
#include "game/match3scene/M3EngineUpdater.h"
#include "game/match3scene/round/LevelRoundView.h"
#include "game/scenes/BaseScene.h"
#include "match3/core/Level.h"
#include "match3/core/LevelImporter.h"
#include "match3/mechs/finish/FinishMech.h"

namespace game::match3scene {

class M3Gfx;

// Where the views put what they show, from the lowest to the highest. All lie at the scene's origin.
struct BoardLayers {
    engine::Ref<engine::Object> bg, bottom, bottomEffects, tileSelect, tile, tile2, cover, explosion;
    RECORD_FIELDS(bg, bottom, bottomEffects, tileSelect, tile, tile2, cover, explosion)
};

// With what only this game's levels have.
class ZembrelLevel final : public match3::Level {
public:
    int InfiniteBoostId = 0;  // the booster that this level teaches: it may be used as often as one likes
    void Clear() override;
};

// The scene in which levels are played, one after the other: it has the round, all that is seen of it, its cameras and
// its sounds.
class Match3Scene final : public scenes::BaseScene, public match3::IFinishMechListener {
public:
    static constexpr const char* SCENE_NAME = "Match3";
    static Match3Scene* Instance() { return InstanceOf<Match3Scene>::Current(); }
    Match3Scene();
    ~Match3Scene() override;

    // Of its template.
    void Fields(engine::FieldList& list) override;
    BoardLayers boardLayers;
    engine::Ref<engine::Camera> boardCamera;

    // The level to be played; to be called before the scene is prepared.
    void SetLevelToPlay(StartLevelEventData eventData) { _start = std::move(eventData); }
    const library::LevelLibItem& TargetLevelLibItem() const { return *_start.level; }
    const StartLevelEventData& StartedWith() const { return _start; }
    bool DebugMode() const { return _start.debugMode; }
    // Whether the round is there and the player may play.
    bool LevelRoundIsLoaded() const { return _levelRoundIsLoaded; }

    match3::LevelRound* LevelRound() { return &_levelRound; }
    LevelRoundView& RoundView() { return *_levelRoundView; }
    const ZembrelLevel& GetLevel() const { return _level; }
    M3EngineUpdater& EngineUpdater() { return _engineUpdater; }
    int winStarCountForHack = 3;  // how many stars a developer's win brings

    // For developers: the same level from its beginning, with other tiles or with the same ones. What the player gave
    // for it stays given.
    void RestartLevelForDebug(int randomSeed);
    void RestartLevelForDebug();

    void PlayLevelClip(const std::string& clipName, float volume = 1, bool loop = false,
                       core::AudioController::EType type = core::AudioController::EType::Sound, float pitch = 1);
    void LetClipsBeHeard(bool heard) { _audioSources.front()->object.SetActive(heard); }  // all are on one
    void LetBlastsBeSeen(bool seen) { boardLayers.explosion->layer = seen ? -1 : 1; }     // no camera shows layer 1

private:
    static constexpr size_t AUDIO_SOURCES_COUNT = 15;
    static constexpr int MAX_SOURCES_BY_OBJECT = 4;

    std::shared_ptr<core::Process> PerformCreateInitProcess() override;
    void PerformPrepareToActivate(core::Action onDone) override;
    void PerformActivate() override;
    void PerformPrepareToDeactivate() override;
    void PerformDeactivate() override;
    void PerformDispose() override;

    // The preparation's steps.
    void LoadScreenBg(const core::Action& onDone);
    void LoadScreenBg(const library::Row<library::ZoneLibItem>& zone, const core::Action& onDone,
                      const core::Action& onError);
    void PrepareLevelImporter(const core::Action& onDone);
    void TryShowLevel(const std::function<levels::LevelImporterPtr()>& import, const core::Action& onDone);
    void PrepareLevel(const match3::JsonLevelImporter& importer);
    void PrepareLevelRound();
    void ShowLevelRound();
    void ReportStart() const;

    void StartPlaying();
    void SkipScriptedSteps();
    void OnLevelRoundFinished(match3::FinishMechFinishReason reason) override;
    void ClearLevel();

    void CheckRectDimensions();  // the cameras follow the screen's size
    void ResizeBgCamera();
    void ResizeBoardCamera();
    void SetSceneObjectsActive(bool active);

    InstanceOf<Match3Scene> _instance{this};
    engine::Ref<engine::Camera> bgCamera, _mainCamera;
    engine::Ref<engine::Object> board, poolContainer;
    engine::Ref<engine::SpriteRenderer> screenBg;
    std::array<engine::AudioSource*, AUDIO_SOURCES_COUNT> _audioSources{};

    StartLevelEventData _start;
    bool _levelRoundIsLoaded = false;
    Subscriptions _loading;  // subscriptions of the background that is being loaded
    std::unique_ptr<levels::BaseLevelImporterLoader> _levelLoader;
    Subscription _screen;

    std::unique_ptr<M3Gfx> _gfx;
    ZembrelLevel _level;
    match3::LevelRound _levelRound;
    std::unique_ptr<LevelRoundView> _levelRoundView;
    M3EngineUpdater _engineUpdater{_levelRound};
    M3EngineDebugger _debugger;
};

}  // namespace game::match3scene

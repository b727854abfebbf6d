#pragma once
#include <array>
#include <memory>
#include <string>

#include "base/InstanceOf.h"
#include "core/audio/AudioController.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/round/LevelRoundView.h"
#include "match3/core/Level.h"
#include "match3/core/LevelImporter.h"
#include "match3/mechs/finish/FinishMech.h"

namespace game::match3scene {

// Where the views put what they show, from the lowest to the highest. All lie at the scene's origin.
struct BoardLayers {
    engine::Ref<engine::Object> bg, bottom, bottomEffects, tileSelect, tile, tile2, cover, explosion;
    RECORD_FIELDS(bg, bottom, bottomEffects, tileSelect, tile, tile2, cover, explosion)
};

// What the scene's template says about it.
class Match3SceneObjects final : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;
    BoardLayers boardLayers;
    engine::Ref<engine::Camera> boardCamera, bgCamera;
    engine::Ref<engine::Object> board, poolContainer;
    engine::Ref<engine::SpriteRenderer> screenBg;
};

// The round's clock: each frame it hands on the whole milliseconds that have passed.
class M3EngineUpdater {
public:
    explicit M3EngineUpdater(match3::LevelRound& round) : _levelRound(round) {}
    void Start();  // from 0
    void Stop() { _update = nullptr; }
    float passedTime = 0;  // milliseconds; ahead of the round by less than one

private:
    match3::LevelRound& _levelRound;
    Subscription _update;
};

// The scene in which levels are played, one after the other: it has the round, all that is seen of it, its cameras and
// its sounds.
class Match3Scene final : public match3::IFinishMechListener {
public:
    // What it asks of the game around it.
    class Game {
    public:
        virtual ~Game() = default;
        // Told inside the round's update: what follows from it belongs in a later frame.
        virtual void OnLevelRoundFinished(match3::FinishMechFinishReason reason) = 0;
    };

    static Match3Scene* Instance() { return InstanceOf<Match3Scene>::Current(); }
    Match3Scene(Game& game, ILevelHud& hud, Match3SceneObjects& objects);
    ~Match3Scene() override;

    Life life;
    const BoardLayers& boardLayers;
    const engine::Ref<engine::Camera>& boardCamera;
    match3::LevelRound* LevelRound() { return &_levelRound; }
    const M3EngineUpdater& EngineUpdater() const { return _engineUpdater; }
    const match3::Level& GetLevel() const { return _level; }
    LevelRoundView& RoundView() { return _levelRoundView; }
    ILevelHud& Hud() { return _hud; }
    engine::Component& MusicOwner() { return _objects; }

    // Imports the level, sets the round going and shows it. Throws if the round refuses the level.
    void Activate(const match3::JsonLevelImporter& importer, int levelId, int randomSeed, SpritePtr background);
    void Deactivate();
    bool IsActive() const { return _isActive; }

    void CheckRectDimensions();  // the screen has another size: the cameras follow
    void PlayLevelClip(const std::string& clipName, float volume = 1, bool loop = false,
                       core::AudioController::EType type = core::AudioController::EType::Sound, float pitch = 1);

private:
    static constexpr size_t AUDIO_SOURCES_COUNT = 15;
    static constexpr int MAX_SOURCES_BY_OBJECT = 4;

    void OnLevelRoundFinished(match3::FinishMechFinishReason reason) override;
    void ResizeBgCamera();
    void ResizeBoardCamera();
    void SetSceneObjectsActive(bool active);

    InstanceOf<Match3Scene> _instance{this};
    Game& _game;
    ILevelHud& _hud;
    Match3SceneObjects& _objects;
    std::array<engine::AudioSource*, AUDIO_SOURCES_COUNT> _audioSources{};
    M3Gfx _gfx;
    match3::Level _level;
    match3::LevelRound _levelRound;
    LevelRoundView _levelRoundView;
    M3EngineUpdater _engineUpdater{_levelRound};
    bool _isActive = false;
};

}  // namespace game::match3scene

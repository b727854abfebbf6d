#include "game/match3scene/Match3Scene.h"

#include <algorithm>

#include "core/Juggler.h"
#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/Screen.h"
#include "engine/device/AudioSource.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/M3Exception.h"

namespace game::match3scene {

COMPONENT(Match3SceneObjects, Component, boardLayers, boardCamera, bgCamera, board, poolContainer, screenBg)

void M3EngineUpdater::Start() {
    passedTime = 0;
    _update = core::Juggler::AddUpdateHandler([this] {
        passedTime += engine::Clock::Instance().Delta() * 1000;
        _levelRound.Update(static_cast<int>(passedTime) - _levelRound.PassedTime());
    });
}

Match3Scene::Match3Scene(Game& game, ILevelHud& hud, Match3SceneObjects& objects)
    : boardLayers(objects.boardLayers), boardCamera(objects.boardCamera), _game(game), _hud(hud), _objects(objects) {
    BaseM3Pool::pooledGameObjectContainer = objects.poolContainer;
    objects.poolContainer->SetActive(false);
    engine::Object& sources = objects.object.AddChild("AudioSourceContainer");
    for (engine::AudioSource*& source : _audioSources) source = &sources.Add<engine::AudioSource>();
    match3::M3Exception::currentLevelRound = &_levelRound;
    SetSceneObjectsActive(false);
}

Match3Scene::~Match3Scene() {
    if (_isActive) Deactivate();
    match3::M3Exception::currentLevelRound = nullptr;
}

void Match3Scene::SetSceneObjectsActive(bool active) {
    _objects.board->SetActive(active);
    _objects.boardCamera->object.SetActive(active);
    _objects.bgCamera->object.SetActive(active);
}

void Match3Scene::Activate(const match3::JsonLevelImporter& importer, int levelId, int randomSeed,
                           SpritePtr background) {
    _level.Clear();
    _level.Import(importer);
    _level.levelId = levelId;
    _level.RandomSeed = randomSeed;
    match3::M3Exception::currentLevelInfo = "id" + std::to_string(levelId);
    if (const int result = _levelRound.Load(&_level); result != 0) {
        _levelRound.Clear();
        throw std::runtime_error("level round loading error: " + std::to_string(result));
    }
    _levelRound.MechApi()->FinishMech->listener = this;
    _objects.screenBg->SetSprite(std::move(background));
    SetSceneObjectsActive(true);
    _isActive = true;
    _levelRoundView.Load();
    _engineUpdater.Start();  // after the views: they show what the round has told them so far
    CheckRectDimensions();
}

void Match3Scene::Deactivate() {
    _isActive = false;
    _levelRoundView.Clear();
    _engineUpdater.Stop();
    _levelRound.Clear();
    _level.Clear();
    BaseM3Pool::DisposeAllInstancesOfAllPools();
    _objects.screenBg->SetSprite(nullptr);
    SetSceneObjectsActive(false);
    core::AudioController::PlayClip(MusicOwner(), engine::random::Below(2) == 0 ? "map_theme_2_1" : "map_theme_1_1",
                                    0.7f, true, core::AudioController::EType::Music);
}

void Match3Scene::OnLevelRoundFinished(match3::FinishMechFinishReason reason) {
    _levelRound.MechApi()->FinishMech->listener = nullptr;
    _levelRoundView.DeactivateInteractions();
    _game.OnLevelRoundFinished(reason);
}

void Match3Scene::CheckRectDimensions() {
    ResizeBgCamera();
    ResizeBoardCamera();
}

// The picture covers the whole screen, and loses what doesn't fit.
void Match3Scene::ResizeBgCamera() {
    if (!_objects.screenBg->Sprite()) return;
    const engine::Vec2 picture = _objects.screenBg->WorldBounds().Size(), screen = engine::Screen::Instance().Size();
    const float pictureAspect = picture.x / picture.y, screenAspect = screen.x / screen.y;
    _objects.bgCamera->SetSize(picture.y / 2 * std::min(1.f, pictureAspect / screenAspect));
}

void Match3Scene::ResizeBoardCamera() {
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    const float aspect = screen.x / screen.y;
    boardCamera->SetSize(aspect > 1 ? 5.5f * std::clamp(1.7778f / aspect, 1.f, 1.7778f)
                                    : 9.35f * std::max(0.5625f / aspect, 1.f));
}

void Match3Scene::PlayLevelClip(const std::string& clipName, float volume, bool loop, core::AudioController::EType type,
                                float pitch) {
    const auto playing = std::ranges::count_if(_audioSources, [&](const engine::AudioSource* source) {
        return source->IsPlaying() && source->Clip() && source->Clip()->name == clipName;
    });
    if (playing >= MAX_SOURCES_BY_OBJECT) return;
    auto source = std::ranges::find_if_not(_audioSources, &engine::AudioSource::IsPlaying);
    if (source == _audioSources.end())  // all play: the one that has played longest gives way
        source = std::ranges::max_element(_audioSources, {}, &engine::AudioSource::Time);
    core::AudioController::PlayClip(*source, clipName, volume, loop, type, pitch);
}

}  // namespace game::match3scene

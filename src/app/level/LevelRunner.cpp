#include "app/level/LevelRunner.h"

#include <ctime>

#include "core/Juggler.h"
#include "core/log/Debug.h"
#include "engine/Random.h"
#include "engine/Screen.h"
#include "game/library/BundleLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/map/LevelLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "match3/core/LevelImporter.h"

namespace app {

using game::assets::GameAssetsController;
using game::match3scene::Match3Scene;
using namespace game::library;

LevelRunner::LevelRunner(int firstLevel) {
    _sceneObject = GameAssetsController::Instance()->MainM3()->InstantiateObject("Match3", nullptr);
    _hudObject = GameAssetsController::Instance()->MainUi()->InstantiateObject("LevelHud", nullptr);
    _hud = _hudObject->GetInChildren<LevelHud>();
    _hudObject->SetActive(false);
    _scene = std::make_unique<Match3Scene>(*this, *_hud, *_sceneObject->Get<game::match3scene::Match3SceneObjects>());
    _listeners += core::Juggler::AddUpdateHandler([this] {
        if (engine::Screen::Instance().Size() == _screen) return;
        _screen = engine::Screen::Instance().Size();
        if (IsPlaying()) _scene->CheckRectDimensions();
    });
    _levels.CreateInitProcess(While(this, [this, firstLevel] { LoadLevel(firstLevel); }));
}

LevelRunner::~LevelRunner() {
    _scene.reset();
    for (engine::Object* object : {_sceneObject.Get(), _hudObject.Get()})
        if (object) engine::Destroy(object);
}

std::string LevelRunner::Title() const {
    return LocaleLibrary::Instance()->Data()->windows.levelFailed.level + " " + std::to_string(_level);
}

void LevelRunner::LoadLevel(int number) {
    const auto& levels = LevelLibrary::Instance()->LevelsByOrder();  // from 1
    number = 1 + (number - 1) % static_cast<int>(levels.size() - 1);
    _level = number;
    const auto level = levels[static_cast<size_t>(number)];
    const auto zone = ZoneLibrary::Instance()->GetZoneByLevel(level->id);
    const auto map = BundleLibrary::Instance()->GetItem(zone->pictureMap);
    auto bundle = GameAssetsController::Instance()->GetAssetFactory(map.get());
    _listeners += bundle->OnReady([this, level, zone, bundle] {
        auto background = bundle->GetSprite("lvlBg0" + std::to_string(zone->id));
        _loader = _levels.GetLevelImporter(level, [this, background](const game::levels::LevelImporterPtr& importer) {
            try {
                Play(*importer, background);
            } catch (const std::exception& error) {
                ShowFailure(error.what());
            }
        });
        _loader->OnError([this](const std::string& error) { ShowFailure(error); });
    });
}

void LevelRunner::ShowFailure(const std::string& why) {
    core::Debug::LogError("level {}: {}", _level, why);
    const auto& texts = LocaleLibrary::Instance()->Data()->windows.alert;
    _hudObject->SetActive(true);
    _hud->Windows().Open(
        {.title = texts.title, .text = texts.somethingDescription, .apply = texts.btn, .onApply = [this] {
             core::Juggler::Invoke(this, 0, [this] { LoadLevel(_level); });
         }});
}

void LevelRunner::Play(const match3::JsonLevelImporter& importer, game::match3scene::SpritePtr background) {
    if (_scene->IsActive()) _scene->Deactivate();
    _scene->Activate(importer, _level, 1 + engine::random::Below(2147483646), std::move(background));
    _scene->RoundView().DeactivateInteractions();
    _hudObject->SetActive(true);
    _hud->LoadLevel();
    _hud->ShowPraise(Title());
    core::Juggler::Invoke(this, 0.8f, [this] { _scene->RoundView().ActivateInteractions(); });
}

// It comes from inside the round's update.
void LevelRunner::OnLevelRoundFinished(match3::FinishMechFinishReason reason) {
    core::Juggler::Invoke(this, 0.6f, [this, isVictory = IsVictory(reason)] { ShowResult(isVictory); });
}

void LevelRunner::ShowResult(bool isVictory) {
    const auto& texts = LocaleLibrary::Instance()->Data()->windows;
    _scene->PlayLevelClip(isVictory ? "win_theme_1_1" : "lose_theme_1_1");
    auto play = [this](int level) {
        return [this, level] { core::Juggler::Invoke(this, 0, [this, level] { LoadLevel(level); }); };
    };
    if (isVictory)
        _hud->Windows().Open({.title = texts.levelDone.title,
                              .text = Title(),
                              .stars = std::max(1, _scene->RoundView().Score.CurrentStarCount()),
                              .apply = texts.levelDone.playBtn,
                              .onApply = play(_level + 1)});
    else
        _hud->Windows().Open({.title = texts.levelFailed.title,
                              .text = Title(),
                              .apply = texts.levelFailed.replayButton,
                              .onApply = play(_level)});
}

}  // namespace app

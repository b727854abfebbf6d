// The map, scrolled from its lower end to the upper one: shipped parts on top of each other, with 300 levels in all.

#include <algorithm>
#include <filesystem>
#include <set>
#include <vector>

#include "Bench.h"
#include "Places.h"
#include "app/session/Session.h"
#include "engine/Stage.h"
#include "engine/draw/Renderer.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/BundleLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/map/MapScene.h"
#include "game/player/Player.h"

namespace {

using engine::Object;
using game::map::MapScene;

constexpr int PARTS = 30, FRAMES = 1200;
constexpr float WIDTH = 10.8f, HEIGHT = 38.4f;  // of a part

double TextureMegabytes(const Object& part) {
    std::set<const engine::Texture*> textures;
    for (const auto* renderer : part.GetAllInChildren<engine::SpriteRenderer>())
        if (renderer->Sprite()) textures.insert(renderer->Sprite()->texture.get());
    return bench::Megabytes(textures);
}

void PileParts(const MapScene& map, Object& first) {
    const auto bundle = game::library::BundleLibrary::Instance()->GetItem(map.CurrentZone().pictureMap);
    const auto factory = game::assets::GameAssetsController::Instance()->GetAssetFactory(bundle.get());
    for (int i = 1; i < PARTS; ++i) {
        Object& part = *factory->InstantiateObject("location", first.Parent());
        if (i == 1) bench::Report("map.texture_mb", TextureMegabytes(part), "MB");
        part.transform.SetPosition({0, HEIGHT * static_cast<float>(i)});
        const game::map::MapClickableItemsManager levels(part, map.CurrentZone());
    }
    map.CameraController().Activate({-WIDTH / 2, 0, WIDTH, HEIGHT * PARTS});
}

void ScrollMap() {
    const auto user = std::filesystem::temp_directory_path() / "zembrel-bench-map";
    std::filesystem::remove_all(user);
    engine::Stage stage({.width = 540, .height = 960, .hidden = true});
    const app::Session game({.content = BuildDir() + "/content", .user = user, .silent = true, .locale = "en"},
                            {.playsAtOnce = true});
    stage.RunUntil([&] { return game.IsPlaying() && game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
    game::map::IMapGame::Instance()->HideMapUI();
    const MapScene& map = *MapScene::Instance();
    Object& part = *map.GetUsualLevelPillow(1)->object.Parent()->Parent()->Parent();
    PileParts(map, part);
    for (int i = 0; i < 120; ++i) stage.Run(1 / 60.f);
    bench::Report("map.pieces", static_cast<double>(part.Parent()->GetAllInChildren<engine::SpriteRenderer>().size()),
                  "pictures");

    std::vector<double> frames;
    int drawCalls = 0;
    for (int i = 0; i < FRAMES; ++i) {
        const double begin = bench::ProcessorMilliseconds();
        map.CameraController().MoveCameraToPoint({0, HEIGHT * PARTS * static_cast<float>(i) / FRAMES}, true);
        stage.Run(1 / 60.f);
        frames.push_back(bench::ProcessorMilliseconds() - begin);
        drawCalls = std::max(drawCalls, stage.window.DrawCalls());
    }
    std::ranges::sort(frames);
    bench::Report("map.draw_calls", drawCalls, "calls");
    bench::Report("map.work_ms", frames[frames.size() / 2], "ms");
    bench::Report("map.work_p99_ms", frames[frames.size() * 99 / 100], "ms");
    std::filesystem::remove_all(user);
}

// Each place by itself, from its lower end to the upper one: a new one costs no more than the old ones.
void VisitPlaces() {
    const auto user = std::filesystem::temp_directory_path() / "zembrel-bench-places";
    std::filesystem::remove_all(user);
    engine::Stage stage({.width = 540, .height = 960, .hidden = true});
    const app::Session game({.content = BuildDir() + "/content", .user = user, .silent = true, .locale = "en"},
                            {.playsAtOnce = true});
    auto waitForMap = [&] {
        stage.RunUntil([&] { return game.IsPlaying() && game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        for (int i = 0; i < 60; ++i) stage.Run(1 / 60.f);
    };
    waitForMap();
    const auto& zones = game::library::ZoneLibrary::Instance()->EnumerateItems();
    game::player::Player::Instance()->SetLevel(static_cast<uint32_t>(zones.size()) * 10, 3);
    for (const auto& zone : zones) {
        if (zone->id != MapScene::Instance()->CurrentZone().id)
            MapScene::Instance()->ChangeZone(zone, MapScene::EChangeZoneType::Navigator, false);
        waitForMap();
        game::map::IMapGame::Instance()->HideMapUI();
        const MapScene& map = *MapScene::Instance();
        const Object& part = *map.GetUsualLevelPillow(zone->order * 10)->object.Parent()->Parent()->Parent();
        std::vector<double> frames;
        int drawCalls = 0;
        for (int i = 0; i < 240; ++i) {
            const double begin = bench::ProcessorMilliseconds();
            map.CameraController().MoveCameraToPoint({0, HEIGHT * static_cast<float>(i) / 240}, true);
            stage.Run(1 / 60.f);
            frames.push_back(bench::ProcessorMilliseconds() - begin);
            drawCalls = std::max(drawCalls, stage.window.DrawCalls());
        }
        std::ranges::sort(frames);
        const std::string place = "place" + std::to_string(zone->order);
        bench::Report((place + ".texture_mb").c_str(), TextureMegabytes(part), "MB");
        bench::Report((place + ".draw_calls").c_str(), drawCalls, "calls");
        bench::Report((place + ".work_ms").c_str(), frames[frames.size() / 2], "ms");
    }
    std::filesystem::remove_all(user);
}

const bench::Group map{"map", ScrollMap, bench::Log::Off};
const bench::Group places{"places", VisitPlaces, bench::Log::Off};

}  // namespace

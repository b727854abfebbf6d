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
#include "game/map/MapScene.h"

namespace {

using engine::Object;
using game::map::MapScene;

constexpr int PARTS = 30, FRAMES = 1200;
constexpr float WIDTH = 10.8f, HEIGHT = 38.4f;  // of a part

// With the smaller copies that the card keeps of each.
double TextureMegabytes(const Object& part) {
    std::set<const engine::Texture*> textures;
    for (const auto* renderer : part.GetAllInChildren<engine::SpriteRenderer>())
        if (renderer->Sprite()) textures.insert(renderer->Sprite()->texture.get());
    double bytes = 0;
    for (const auto* texture : textures) bytes += 4. / 3 * 4 * texture->Width() * texture->Height();
    return bytes / (1 << 20);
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

const bench::Group map{"map", ScrollMap, bench::Log::Off};

}  // namespace

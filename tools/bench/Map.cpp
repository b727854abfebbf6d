// The map, scrolled from its lower end to the upper one: shipped parts on top of each other, with 300 levels in all.

#include <set>

#include "PlayedGame.h"
#include "engine/draw/Renderer.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/BundleLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/map/MapScene.h"
#include "game/player/Player.h"

namespace {

using engine::Object;
using game::map::MapScene;

// At a sixtieth of a second a frame, 1200 frames make a scroll of twenty seconds, in which the
// camera climbs 38.4 * 30 / 1200 = 0.96 units a frame.
constexpr int PARTS = 30, FRAMES = 1200;
constexpr float WIDTH = 10.8f, HEIGHT = 38.4f;  // of a part

// Several renderers can share a texture, so the set holds each one once before the megabytes are
// added up. Renderers without a sprite are passed over.
double TextureMegabytes(const Object& part) {
    std::set<const engine::Texture*> textures;
    for (const auto* renderer : part.GetAllInChildren<engine::SpriteRenderer>())
        if (renderer->Sprite()) textures.insert(renderer->Sprite()->texture.get());
    return bench::Megabytes(textures);
}

// The part that the scene has made itself stays the lowest, so the loop starts at 1 and adds 29
// copies beside it, under the same parent. Each is raised by its number: copy 2 lies at a height
// of 76.8.
void PileParts(const MapScene& map, Object& first) {
    const auto bundle = game::library::BundleLibrary::Instance()->GetItem(map.CurrentZone().pictureMap);
    const auto factory = game::assets::GameAssetsController::Instance()->GetAssetFactory(bundle.get());
    for (int i = 1; i < PARTS; ++i) {
        Object& part = *factory->InstantiateObject("location", first.Parent());
        // All copies come from the same bundle and the same object, so one of them is enough to
        // weigh.
        if (i == 1) bench::Report("map.texture_mb", TextureMegabytes(part), "MB");
        part.transform.SetPosition({0, HEIGHT * static_cast<float>(i)});
        // Nothing reads this local: it is made for what its constructor does with the part, and
        // goes at the end of each pass.
        const game::map::MapClickableItemsManager levels(part, map.CurrentZone());
    }
    // The rectangle covers the whole pile: from x = -5.4, 10.8 wide and 38.4 * 30 = 1152 high.
    map.CameraController().Activate({-WIDTH / 2, 0, WIDTH, HEIGHT * PARTS});
}

void ScrollMap() {
    bench::PlayedGame played({.playsAtOnce = true});
    played.stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
    game::map::IMapGame::Instance()->HideMapUI();
    const MapScene& map = *MapScene::Instance();
    // Three parents above the pillow of level 1 is the root of the part. Its own parent takes the
    // copies, and is where the pieces are counted below.
    Object& part = *map.GetUsualLevelPillow(1)->object.Parent()->Parent()->Parent();
    PileParts(map, part);
    // Two seconds of frames pass unmeasured, so that the work left from piling up the parts
    // doesn't fall into the scroll.
    played.Pass(120);
    bench::Report("map.pieces", static_cast<double>(part.Parent()->GetAllInChildren<engine::SpriteRenderer>().size()),
                  "pictures");

    bench::Frames frames(played.stage);
    for (int i = 0; i < FRAMES; ++i)
        frames.RunAfter([&] {
            // The camera moves inside the step, so what the move itself costs counts for the
            // frame. Frame 600 of 1200 stands at half the height, 576.
            map.CameraController().MoveCameraToPoint({0, HEIGHT * PARTS * static_cast<float>(i) / FRAMES}, true);
        });
    frames.Report("map");
}

// Each place by itself, from its lower end to the upper one: a new one costs no more than the old ones.
void VisitPlaces() {
    bench::PlayedGame played({.playsAtOnce = true});
    auto waitForMap = [&] {
        played.stage.RunUntil(
            [&] { return played.game.IsPlaying() && game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        played.Pass(60);
    };
    waitForMap();
    const auto& zones = game::library::ZoneLibrary::Instance()->EnumerateItems();
    // Ten levels for each place: with 12 places the player would be set to level 120.
    game::player::Player::Instance()->SetLevel(static_cast<uint32_t>(zones.size()) * 10, 3);
    for (const auto& zone : zones) {
        // The place that is already shown needs no change, but still goes through the same wait
        // and the same scroll.
        if (zone->id != MapScene::Instance()->CurrentZone().id)
            MapScene::Instance()->ChangeZone(zone, MapScene::EChangeZoneType::Navigator, false);
        waitForMap();
        game::map::IMapGame::Instance()->HideMapUI();
        // Scene and part are looked up anew for each place, once its map is being played, and
        // never kept from the place before.
        const MapScene& map = *MapScene::Instance();
        // A place of order 3 is found by level 30.
        const Object& part = *map.GetUsualLevelPillow(zone->order * 10)->object.Parent()->Parent()->Parent();
        bench::Frames frames(played.stage);
        for (int i = 0; i < 240; ++i)
            frames.RunAfter([&] {
                map.CameraController().MoveCameraToPoint({0, HEIGHT * static_cast<float>(i) / 240}, true);
            });
        const std::string place = "place" + std::to_string(zone->order);
        bench::Report((place + ".texture_mb").c_str(), TextureMegabytes(part), "MB");
        frames.Report(place);
    }
}

const bench::Group map{"map", ScrollMap, bench::Log::Off};
const bench::Group places{"places", VisitPlaces, bench::Log::Off};

}  // namespace

/*
 * Builds each zone's part of the map from its template, under an object that is switched off, and
 * counts what stands there against the numbers in ZoneOnMap. Templates are sought on the shelf by
 * bundle and name; where the location itself can't be had, the zone's counts are skipped. The
 * built objects are destroyed at the end, and only the complaints stay.
 */
#include "check/MapCheck.h"

#include <fmt/format.h>

#include "check/Shelf.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "ui/windows/screen/ComicsOverlay.h"

using engine::Object;
using engine::Template;

namespace {

// A path that isn't there counts as 0, so it is reported only if the tables want something of it.
size_t CountChildren(const Object& location, const char* path) {
    const Object* list = location.Find(path);
    return list ? list->Children().size() : 0;
}

// Only there is no cloud below the lowest level. Units of the map are a hundred of the canvas.
bool IsBehindTheBar(const Object& level) {
    // The sum is 4.6: a level at y 4.5 is covered, one at 4.7 isn't.
    constexpr float Bar = 2.9f, PhonesInset = 1, HalfALevel = 0.7f;
    return level.transform.Position().y < Bar + PhonesInset + HalfALevel;
}

}  // namespace

std::vector<std::string> CheckMap(const std::vector<ZoneOnMap>& zones, const Shelf& shelf) {
    std::vector<std::string> complaints;
    Object& top = engine::World::Root().AddChild("Map");
    top.SetActive(false);  // nothing of it begins to live
    for (auto& zone : zones) {
        auto complain = [&](const std::string& what) {
            complaints.push_back(fmt::format("{}, for zone {}: {}", zone.bundle, zone.order, what));
        };
        auto find = [&](const std::string& name) -> std::shared_ptr<const Template> {
            try {
                auto found = shelf.Find<const Template>(zone.bundle + "/" + name);
                if (!found) complain("there is no template " + name);
                return found;
            } catch (const engine::TemplateError&) {  // the shelf's own check names it
                return nullptr;
            }
        };
        // Asked before the location, so that a missing location doesn't hide missing slides.
        for (bool isVertical : {true, false}) find(ui::ComicsOverlay::SlidesOf(zone.order, isVertical));
        const auto part = find("location");
        if (!part) continue;
        const Object& location = part->Instantiate(top);
        auto compare = [&](const char* path, size_t wanted) {
            // More objects than wanted are no fault: where 10 are wanted, 12 pass and 9 don't.
            if (const size_t count = CountChildren(location, path); count < wanted)
                complain(fmt::format("{} has {} objects, the tables want {}", path, count, wanted));
        };
        compare("PillowsAndBonus/Pillows", zone.levels);
        if (const Object* levels = location.Find("PillowsAndBonus/Pillows"); levels && zone.order == 1)
            for (const Object* level : levels->Children())
                if (IsBehindTheBar(*level)) complain("the map's bar covers level " + level->name);
        compare("Relics", zone.statues);
    }
    Destroy(&top);
    return complaints;
}

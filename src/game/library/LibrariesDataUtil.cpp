/*
 * Picks bundles out of a document: those for a build, those for the start of the game, and those
 * that differ between two documents. The first two share the bundles marked inBuild and the
 * pictures of the first zones; the start adds the zone that the player is in. These functions read
 * the document passed in, not the installed tables, so they also work on one that isn't installed.
 */
#include "game/library/LibrariesDataUtil.h"

#include "game/shared/PlayerFacts.h"

namespace game::library {

namespace {

using shared::BundleLibItem;

template <class Test>
LibrariesDataUtil::Bundles FindBundles(const Document& document, Test isWanted) {
    LibrariesDataUtil::Bundles found;
    // Each row shares ownership of the document, so the result stays valid after the caller lets
    // the document go.
    for (auto& bundle : document->bundle)
        if (isWanted(bundle)) found.emplace_back(document, &bundle);
    return found;
}

OrderedSet<int> MapsOfBuild(const LibrariesData& data) {
    std::vector<const ZoneLibItem*> zones;
    for (auto& zone : data.zone) zones.push_back(&zone);
    // Pointers are sorted because the document is const; zones of equal order keep their place in
    // the list.
    std::ranges::stable_sort(zones, {}, &ZoneLibItem::order);
    // Clamped at both ends: of 5 zones, a setting of 3 keeps 3, 8 keeps 5 and -1 keeps none.
    // Growing would add null pointers, which the loop below would follow.
    zones.resize(std::min(zones.size(), static_cast<size_t>(std::max(0, data.control.client.zonesInBuild))));
    OrderedSet<int> maps;
    for (auto* zone : zones) maps.insert(zone->pictureMap);
    return maps;
}

}  // namespace

Row<ZoneLibItem> LibrariesDataUtil::GetZoneOfPlayer(const Document& document) {
    const auto& [levels, zones] = std::tie(document->level, document->zone);
    const int lastLevel = document->control.client.lastLevel;
    // A player past the last offered level stays in its zone: order 57 with lastLevel 50 looks for
    // 50.
    const int order = std::min(shared::PlayerFacts::Instance()->RawCurrentLevelOrder(), lastLevel);
    auto level = std::ranges::find_if(levels, [=](auto& item) { return item.IsUsual() && item.pointId == order; });
    if (level == levels.end()) return nullptr;
    auto zone = std::ranges::find_if(zones, [&](auto& item) { return std::ranges::count(item.levels, level->id); });
    return zone == zones.end() ? nullptr : Row<ZoneLibItem>(document, &*zone);
}

LibrariesDataUtil::Bundles LibrariesDataUtil::GetBundlesForEmbedding(const Document& document) {
    const auto maps = MapsOfBuild(*document);
    return FindBundles(document, [&](auto& bundle) { return bundle.inBuild || maps.contains(bundle.id); });
}

LibrariesDataUtil::Bundles LibrariesDataUtil::GetBundlesForStart(const Document& document) {
    auto maps = MapsOfBuild(*document);
    // Without a matching level or zone this adds nothing, and the start gets the same bundles as
    // the build.
    if (auto zone = GetZoneOfPlayer(document)) maps.insert(zone->pictureMap);
    return FindBundles(document, [&](auto& bundle) { return bundle.inBuild || maps.contains(bundle.id); });
}

LibrariesDataUtil::Bundles LibrariesDataUtil::GetDifferentBundles(const Document& from, const Document& related) {
    return FindBundles(from, [&](auto& bundle) {
        auto other = std::ranges::find(related->bundle, bundle.id, &BundleLibItem::id);
        // New or changed bundles count; one that is only in related isn't reported.
        return other == related->bundle.end() || other->file.crc != bundle.file.crc;
    });
}

}  // namespace game::library

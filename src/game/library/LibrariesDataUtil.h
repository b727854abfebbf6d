#pragma once
#include "game/library/LibrariesData.h"

namespace game::library {

// Which content a document calls for, in its order.
struct LibrariesDataUtil {
    using Bundles = std::vector<Row<shared::BundleLibItem>>;

    static Bundles GetBundlesForEmbedding(const Document& document);  // those that each game wants
    // The same, and the bundle of the map on which the player is.
    static Bundles GetBundlesForStart(const Document& document);
    // The bundles of `from` that `related` lacks, or has with other content.
    static Bundles GetDifferentBundles(const Document& from, const Document& related);

    // The zone that the player is in; null if there is none.
    static Row<ZoneLibItem> GetZoneOfPlayer(const Document& document);
};

}  // namespace game::library

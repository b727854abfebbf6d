#pragma once
#include "game/library/LibrariesData.h"

namespace game::library {

// Which content a document calls for, in its order.
struct LibrariesDataUtil {
    using Bundles = std::vector<Row<shared::BundleLibItem>>;

    static Bundles GetBundlesForEmbedding(const Document& document);  // those that come with the game
    static Bundles GetBundlesForStart(const Document& document);      // and that of the map that the player is on
    // Those that the other document lacks, or has with other content.
    static Bundles GetDifferentBundles(const Document& from, const Document& related);

    static Row<ZoneLibItem> GetZoneOfPlayer(const Document& document);  // null if the player is nowhere on it
};

}  // namespace game::library

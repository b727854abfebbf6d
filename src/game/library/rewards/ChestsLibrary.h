#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/Rewards.h"
#include "game/shared/Targeting.h"

namespace game::library {

enum class EChestType { none = 0, stars = 1, level = 2, levelProgress = 3 };

// The chests that stars fill, and those that wait at every so many levels.
struct ChestsLibItem : BaseLibItem {
    struct ChestLevel {
        int level = 0;
        FIELDS(level)
    };
    struct ChestType {
        EChestType type{};
        int rating = 0;  // how many stars fill a chest
        std::vector<ChestLevel> levels;
        int count = 0;  // how many levels there are from one chest to the next
        FIELDS(type, rating, levels, count)
    };
    struct ChestDrop {
        std::vector<shared::DropData> drop;
        FIELDS(drop)
    };

    std::vector<shared::ResponseTargeting> targeting;
    ChestType type;
    std::vector<ChestDrop> arrayDrop;  // rewards of which a chest holds one
    FIELDS_AFTER(BaseLibItem, targeting, type, arrayDrop)
};

class ChestsLibrary final : public BaseItemListLibrary<ChestsLibrary, ChestsLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Row<ChestsLibItem> GetItemByType(EChestType type) const;
    // Whether both kinds of chests are there and can be opened.
    bool IsValid(const std::vector<ChestsLibItem>& items) const override;
};

}  // namespace game::library

#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/Rewards.h"
#include "match3/core/StartBoostId.h"

namespace game::library {

// What a player keeps for levels: boosters, start boosts, more turns, rescues. Its ids are those of the inventory, of
// rewards and of the shop; the board has others.
struct BoostLibItem : BaseLibItem {
    static constexpr int START_TYPE = 1;
    struct Properties {
        int value = 0;
        std::string field;
        FIELDS(value, field)
    };

    int type = 0;
    std::string description;
    std::vector<Properties> properties;
    std::vector<shared::PriceData> price;
    FIELDS_AFTER(BaseLibItem, type, description, properties, price)

    bool IsStartBoost() const { return type == START_TYPE; }
    int GetCount() const { return Property("count"); }  // how many a purchase gives
    int GetTurns() const { return Property("turns"); }  // how many turns it adds
    // The name of the boost's picture, and of its template.
    std::string ImagePath() const { return "boost_" + std::to_string(id); }
    match3::StartBoostId ToStartBoostId() const;  // the same boost on the board; throws if it is no start boost

private:
    int Property(std::string_view field) const;
};

class BoostLibrary final : public BaseItemListLibrary<BoostLibrary, BoostLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
    // Whether all boosts are there that levels ask for.
    bool IsValid(const std::vector<BoostLibItem>& items) const override;

    static constexpr int ID_WHIP = 1, ID_CRYSTALLIZATION = 2, ID_PAW = 3, ID_REVERT_TURN = 4, ID_SHOVEL = 6,
                         ID_GLOVE = 7, ID_BROOM = 8, ID_COIN = 9, ID_COLOR_BOMB = 10, ID_CAT_BOMB = 11,
                         EXTRA_TURNS_ON_LEVEL = 12, ID_BOMB_AND_LINE = 16, ID_MAUL = 17;
    // Start boosts by where they are sold, in the order of the windows.
    static constexpr int BANK_BOOSTS_IDS_FOR_START_LEVEL[] = {ID_CAT_BOMB, ID_COIN};
    static constexpr int MARKET_BOOSTS_IDS_FOR_START_LEVEL[] = {ID_BOMB_AND_LINE, ID_COLOR_BOMB};

    Items GetStartBoostItems() const;
};

}  // namespace game::library

#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/Rewards.h"
#include "game/shared/Targeting.h"

namespace game::library {

// Windows that ask how the player likes the game.
struct RateUsWindowLibItem : BaseLibItem {
    struct ConstWindowType {
        static constexpr const char *STARS = "stars", *STARS_AND_DROPS = "starsAndDrops", *THUMBS_UP = "thumbsUp",
                                    *STARLESS = "starless", *NATIVE = "native", *GIFT_BEFORE = "giftBefore";
    };
    struct ConstShowTriggerType {
        static constexpr const char* WIN_LEVEL = "winLevel";
    };
    struct ConstGoodRatingAction {
        static constexpr const char *NATIVE = "native", *STORE = "store";
    };
    struct ConstBadRatingAction {
        static constexpr const char *SUPPORT_WINDOW = "supportWindow", *SUPPORT = "support", *STORE = "store",
                                    *THX = "thx", *IN_GAME_REVIEW = "inGameReview", *CLOSE_WINDOW = "closingWindow";
    };
    struct RateUsResponseTargeting {
        std::vector<shared::ResponseTargeting> targeting;
        FIELDS(targeting)
    };
    struct ShowTriggerData {
        std::string triggerType, value;  // "winLevel", and the level's order
        FIELDS(triggerType, value)
    };

    std::string windowType;
    std::vector<shared::DropData> drops;
    std::vector<RateUsResponseTargeting> showTargeting;
    std::vector<ShowTriggerData> showTrigger;
    std::string goodRatingAction, badRatingAction;
    int order = 0;  // of several windows that fit, the one with the lowest order is shown
    int goodRatingMinValue = 0;
    std::string positiveLink, negativeLink;
    FIELDS_AFTER(BaseLibItem, windowType, drops, showTargeting, showTrigger, goodRatingAction, badRatingAction, order,
                 goodRatingMinValue, positiveLink, negativeLink)

    static int GetIDByType(std::string_view type);  // the type's own number; 0 if it isn't known
    // The trigger that allows this window now, or null.
    const ShowTriggerData* GetSuitableTriggerData(std::string_view triggerType) const;
};

class RateUsWindowLibrary final : public BaseItemListLibrary<RateUsWindowLibrary, RateUsWindowLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Row<RateUsWindowLibItem> GetSuitableItem(std::string_view triggerType) const;  // the window to open, or null
    std::string GetFilter() const { return "\"" + Name() + "\":{}"; }  // its entry in the filter of all tables
};

}  // namespace game::library

/*
 * Decides whether lists of targeting entries admit a player, whether one list is as wide as
 * another, and which range of levels an offer's show counter belongs to. CheckTargeting joins the
 * entries with "and", and each entry joins its conditions in the same way through the Fits
 * overloads. IsTargetingAsWide compares the conditions themselves, without a player, through the
 * Holds overloads. The last two functions change the document's LevelRangeShowsData; the rest only
 * read.
 */
#include "game/player/Targeting.h"

#include "base/Text.h"
#include "core/device/OperatingSystem.h"
#include "game/library/shop/BankLibrary.h"

namespace game::player {

using shared::ResponseTargeting;
// Marks a bound that isn't given. One such bound is enough to open a whole range, in all the
// checks below.
constexpr int NotSet = ResponseTargeting::DEFAULT_MINMAX_VALUE;

// As long as both have parts: "1.3" is no older than "1.3.7". Nothing if a part isn't a number.
static std::optional<std::strong_ordering> CompareVersions(std::string_view left, std::string_view right) {
    const auto lefts = text::Split(left, '.'), rights = text::Split(right, '.');
    // Parts are compared as numbers, so "1.10" is newer than "1.9". The first difference decides,
    // and an unreadable part after it does no harm.
    for (size_t i = 0; i < std::min(lefts.size(), rights.size()); ++i) {
        const auto a = text::ToNumber<int>(lefts[i]), b = text::ToNumber<int>(rights[i]);
        if (!a || !b) return {};
        if (*a != *b) return *a <=> *b;
    }
    return std::strong_ordering::equal;
}

// A bound that can't be read admits nobody.
static bool Fits(const ResponseTargeting::AppVersion& versions) {
    const std::string own = core::OperatingSystem::Info().GameVersion();
    // `refused` is the one outcome that shuts the player out, so equality passes and both bounds
    // are inclusive. Version "1.3.7" meets a maximum of "1.3", because only the shared parts
    // count.
    auto admits = [&](const std::string& bound, auto refused) {
        if (bound.empty()) return true;
        const auto order = CompareVersions(own, bound);
        return order && *order != refused;
    };
    return admits(versions.min, std::strong_ordering::less) && admits(versions.max, std::strong_ordering::greater);
}

// type_identity_t keeps the value out of deduction: Number comes from the range, and an int can be
// checked against a range of doubles.
template <class Number>
static bool Fits(const ResponseTargeting::Range<Number>& range, std::type_identity_t<Number> value) {
    return range.min == NotSet || range.max == NotSet || (range.min <= value && value <= range.max);
}

// An empty list admits everybody, but a list with entries never admits an empty value.
template <class Item>
static bool Fits(const std::vector<Item>& items, std::string Item::*field, const std::string& value) {
    return items.empty() || (!value.empty() && std::ranges::count(items, value, field) > 0);
}

// The campaign matters only once an attribution is wanted and matches; a player without a known
// campaign then passes.
static bool FitsCampaign(const ResponseTargeting::Data& wanted, const PlayerData& player) {
    if (wanted.afAttribution.empty()) return true;
    if (wanted.afAttribution != player.afAttribution) return false;
    if (wanted.afCampaign.empty() || player.afCampaign.empty()) return true;
    const std::string own = text::Lower(player.afCampaign), campaigns = text::Lower(wanted.afCampaign);
    // Looks for each part anywhere in the player's campaign, ignoring case: "summer,cat" admits
    // "UA_Cats_1".
    return std::ranges::any_of(text::Split(campaigns, ','), [&](auto part) { return own.find(part) != own.npos; });
}

// The balance is the first entry of the currency list, or 0 if there is none. The day index counts
// from 0, so 1 is added, in 64 bits to keep the largest index from overflowing.
static bool Fits(const ResponseTargeting::Data& wanted, const PlayerData& player, const std::string& locale) {
    const auto& money = player.moneyData.currencyCounts;
    return Fits(wanted.appVersion) && Fits(wanted.level, Within32Bits(player.levels.currentLevelOrder)) &&
           Fits(wanted.countPaid, static_cast<int>(player.billing.items.size())) &&
           Fits(wanted.paidMax, player.billing.max) && Fits(wanted.paidTotal, player.billing.paid) &&
           Fits(wanted.balance, money.empty() ? 0 : money.front().count) &&
           Fits(wanted.totalBoostsCount, player.boostData.TotalCount()) && Fits(wanted.daysGone, player.daysGone) &&
           Fits(wanted.daysInARow, Within32Bits(int64_t{player.dailyData.currentDayIndex} + 1)) &&
           Fits(wanted.levelsFailedInARow, Within32Bits(player.levels.failStreak)) &&
           Fits(wanted.localeList, &ResponseTargeting::Locale::locale, locale) &&
           Fits(wanted.platform, &ResponseTargeting::Platform::platform,
                core::OperatingSystem::Info().ExternalPlatformName()) &&
           FitsCampaign(wanted, player);
}

bool CheckTargeting(const std::vector<ResponseTargeting>& targeting, const PlayerData& player,
                    const std::string& locale) {
    // The first entry marked `all` ends the check: of A, all, B only A has to fit. An empty list
    // admits everybody.
    for (auto& entry : targeting) {
        if (entry.data.all) return true;
        if (!Fits(entry.data, player, locale)) return false;
    }
    return true;
}

// ---- Whether one admits all whom another one does

static bool IsOpen(const auto& range) { return range.min == NotSet || range.max == NotSet; }

// 1..50 holds 10..20 but not 10..60. An open range holds everything, and is itself held only by
// another open one.
template <class Number>
static bool Holds(const ResponseTargeting::Range<Number>& wide, const ResponseTargeting::Range<Number>& narrow) {
    return IsOpen(wide) || (!IsOpen(narrow) && wide.min <= narrow.min && narrow.max <= wide.max);
}
// Serves the conditions that aren't ranges. They are compared as written JSON, so a wish holds
// another only if it is the default or exactly equal; the same locales in a different order don't
// count as equal.
template <class Wish>
static bool Holds(const Wish& wide, const Wish& narrow) {
    const std::string text = json::Write(wide).Write();
    return text == json::Write(Wish()).Write() || text == json::Write(narrow).Write();
}

// Stops at `all` as CheckTargeting does, so that entries without effect there have none here.
static std::vector<ResponseTargeting::Data> WishesOf(const std::vector<ResponseTargeting>& targeting) {
    std::vector<ResponseTargeting::Data> wishes(1);  // the first one wishes nothing
    for (auto& entry : targeting) {
        if (entry.data.all) break;
        wishes.push_back(entry.data);
    }
    return wishes;
}

// Each condition of each wide entry needs a narrow entry that is at least as strict in it, and
// different conditions may find theirs in different entries. Ranges aren't intersected: 10..50 and
// 1..20 together admit only 10..20, yet a wide 10..20 gets false.
bool IsTargetingAsWide(const std::vector<ResponseTargeting>& wide, const std::vector<ResponseTargeting>& narrow) {
    const auto wishes = WishesOf(narrow);
    return std::ranges::all_of(WishesOf(wide), [&](const ResponseTargeting::Data& wanted) {
        const auto hold = [&](auto... parts) {
            return (std::ranges::any_of(wishes, [&](auto& wish) { return Holds(wanted.*parts, wish.*parts); }) && ...);
        };
        using Data = ResponseTargeting::Data;
        // A condition added to Data has to be named here and in Fits, or it is ignored.
        return hold(&Data::level, &Data::countPaid, &Data::paidMax, &Data::paidTotal, &Data::levelsFailedInARow,
                    &Data::balance, &Data::totalBoostsCount, &Data::daysGone, &Data::daysInARow, &Data::appVersion,
                    &Data::localeList, &Data::platform, &Data::afAttribution, &Data::afCampaign);
    });
}

using library::LevelShowRange;

static bool IsClosed(const LevelShowRange& range) { return range.min != NotSet && range.max != NotSet; }

bool CheckAndUpdateLevelShowRange(const library::BankLibItem& bankLibItem, PlayerData& player) {
    if (bankLibItem.showRanges.empty()) return true;
    const int64_t level = player.levels.currentLevelOrder;
    // The first range that matches wins, so the order in the table matters where ranges overlap.
    // An open range matches at any level.
    auto range = std::ranges::find_if(bankLibItem.showRanges, [&](auto& range) {
        return !IsClosed(range) || (range.min <= level && level <= range.max);
    });
    if (range == bankLibItem.showRanges.end()) return false;
    auto& counters = player.LevelRangeShowsData;
    // The shows belong to one range. Moving from 1..10 to 11..20 starts again at 0 through
    // UpdateCurrentMinMax, while staying in the same range keeps the count.
    if (auto* counter = counters.Find(bankLibItem.id); !counter)
        counters.AddNewLevelRangeShowItem(bankLibItem.id, range->min, range->max, 0);
    else if (counter->currentMin != range->min || counter->currentMax != range->max)
        counters.UpdateCurrentMinMax(bankLibItem.id, range->min, range->max);
    return true;
}

void CheckAndAddNewLevelRangeDataForOldOffer(const library::BankLibItem& bankLibItem, PlayerData& player) {
    const auto& ranges = bankLibItem.showRanges;
    if (ranges.empty() || player.LevelRangeShowsData.Find(bankLibItem.id)) return;
    // An open range stands for "nothing found yet" until the check after the loop.
    LevelShowRange chosen{NotSet, NotSet};
    // A later match replaces an earlier one, and the upper bound isn't looked at: at level 25, the
    // ranges 1..10 and 11..20 give 11..20.
    for (auto& range : ranges)
        if (!IsClosed(range) || range.min <= int64_t{player.levels.currentLevelOrder}) chosen = range;
    // If no closed range was chosen, the one with the smallest min is taken, the later one on a
    // tie. At level 3, the ranges 20..30 and 10..15 give 10..15.
    if (!IsClosed(chosen)) {
        chosen = ranges.front();
        for (auto& range : ranges)
            if (range.min <= chosen.min) chosen = range;
    }
    player.LevelRangeShowsData.AddNewLevelRangeShowItem(bankLibItem.id, chosen.min, chosen.max, 1);
}

}  // namespace game::player

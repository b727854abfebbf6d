/*
 * Writes a line for each pack of the supported offer types, saying whether it stands, comes next
 * or is kept back, and by what. ReportOffers walks the types and their packs and asks StateOf for
 * each; StateOf first settles the plain cases and then lets three helpers add their reasons to one
 * shared list. The helpers put the game's own checks to the player and the offer controllers, and
 * some of these checks change counters, so ReportOffers saves these and puts them back.
 */
#include "devtools/steps/OfferReport.h"

#include <fmt/chrono.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "engine/device/OnlineStatus.h"
#include "game/meta/offers/OfferNames.h"
#include "game/meta/offers/PackSpecialOfferControllers.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"

namespace devtools {

using game::library::BankLibItem;
using game::meta::SpecialOfferController;
using game::meta::SpecialOffersController;
using game::player::Player;
using game::player::SpecialOfferItem;
using game::shared::BankType;
using game::shared::ResponseTargeting;
using Reasons = std::vector<std::string>;

// Takes seconds, not milliseconds.
std::string MomentText(int64_t time) { return fmt::format("{:%a %d %b %H:%M}", fmt::gmtime(time)); }

std::string NameOf(const BankLibItem& pack) {
    return fmt::format("{} {} ({})", game::meta::NameOf(pack.type), pack.id, pack.title);
}

namespace {

// A wish for "balance" with min 10 and max 50 becomes "keys 10 to 50". If either bound is missing,
// the name stands alone; a key that isn't in Words is shown as it is.
std::string WishText(const std::string& key, const Json& wish) {
    constexpr std::pair<std::string_view, const char*> Words[] = {
        {"balance", "keys"}, {"totalBoostsCount", "boosters"}, {"countPaid", "purchases"}, {"daysGone", "day"}};
    const auto word = std::ranges::find(Words, key, &std::pair<std::string_view, const char*>::first);
    const std::string name = word == std::end(Words) ? key : word->second;
    const Json *min = wish.Find("min"), *max = wish.Find("max");
    return min && max ? fmt::format("{} {} to {}", name, min->Write(), max->Write()) : name;
}

// Each wish is tried alone.
void AddMissedTargets(const Player& player, const BankLibItem& pack, Reasons& reasons) {
    if (player.CheckTargeting(pack.targeting)) return;
    // The list may already hold reasons of others, so its size now tells later whether this
    // function has added one.
    const size_t before = reasons.size();
    for (auto& entry : pack.targeting) {
        // The targeting is turned into JSON to walk its fields by name. Each field is then read
        // back into a fresh ResponseTargeting, where the other fields keep their defaults and
        // don't disturb the check.
        const Json data = json::Write(entry.data);
        for (auto& [key, wish] : std::get<Json::Record>(data.value)) {
            ResponseTargeting alone;
            json::Read(Json(Json::Record{{key, wish}}), alone.data);
            if (!player.CheckTargeting({alone})) reasons.push_back("wants " + WishText(key, wish));
        }
    }
    // The targeting as a whole fails although no single wish does, so the cause lies outside the
    // data that was tried above.
    if (reasons.size() == before) reasons.push_back("wants players of another campaign");
}

// Adds what concerns this pack alone: purchases, the player's level and showings.
void AddLimits(Player& player, const SpecialOfferController& offer, const BankLibItem& pack, Reasons& reasons) {
    const auto count = [&](SpecialOfferItem::CounterType counter) {
        return SpecialOfferItem::GetItemBuyOrShowCount(offer.Data().boughtBankItems, pack.id, counter);
    };
    const auto add = [&](const char* what, int times, int limit) {
        // A limit of 0 or less sets no bound. With a limit of 2, the second showing already gives
        // "was shown 2 of 2 times".
        if (limit > 0 && times >= limit) reasons.push_back(fmt::format("was {} {} of {} times", what, times, limit));
    };
    add("bought", count(SpecialOfferItem::CounterType::Buy), pack.limitShop);
    // This check may also move the counters of level ranges. The showings below are read after it,
    // so they match the range that it has settled.
    if (!player.CheckAndUpdateLevelShowRange(pack)) reasons.push_back("isn't for this level");
    // A pack with show ranges is counted by the player's counter for the range, one without them
    // by the offer's own record.
    add("shown",
        pack.showRanges.empty() ? count(SpecialOfferItem::CounterType::Show)
                                : player.GetLevelShowRangeItemLimitShows(pack.id),
        pack.limitShow);
}

// What keeps back all of its kind.
void AddReasonsOfKind(const SpecialOfferController& offer, Reasons& reasons) {
    const auto& offers = *SpecialOffersController::Instance();
    if (const int64_t end = offer.RestsUntil(); end > Player::Instance()->Clock().GetTimeStamp())
        reasons.push_back("rests until " + MomentText(end));
    const auto kind = offer.TypeItem();
    // Without the row there is no list of incompatible types either, so the loop below tests kind
    // before it reads from it.
    if (!kind) reasons.push_back("has no row for its kind in bankType");
    for (BankType other : offers.ActiveOfferTypes())
        if (kind && std::ranges::count(kind->incompatibility, other) > 0)
            reasons.push_back(fmt::format("is shut out by {}", game::meta::NameOf(other)));
    if (offers.ActiveOffers().size() == SpecialOffersController::MAX_ACTIVE_OFFER_COUNT)
        reasons.push_back("finds no free place");
    if (!engine::OnlineStatus::Instance()->IsOnline()) reasons.push_back("waits for the network");
}

// The order of the answers matters: a pack that another shuts out for good is told first, then an
// offer that is standing, then the reasons that hold it back, and last its place in the queue.
std::string StateOf(Player& player, SpecialOfferController& offer, const BankLibItem& pack) {
    const SpecialOfferItem& data = offer.Data();
    // A pack that is the offer's current one isn't called "never", even if another would come
    // before it.
    if (const auto first = game::meta::FindPackThatShutsOut(pack); first && data.bankId != pack.id)
        return fmt::format("never: {} comes first", first->id);
    // An offer can hold several packs: this one belongs to it as the leading pack or as one of
    // bankIds.
    const auto isPartOfIt = [&](int id) { return id == pack.id || std::ranges::count(data.bankIds, pack.id) > 0; };
    if (offer.IsActive()) {
        // The sum is made in 64 bits. It is the end of the offer that stands, whether or not this
        // pack is part of it.
        const std::string end = MomentText(int64_t{data.beginShowTime} + offer.CurrentMainBankItem()->duration);
        return isPartOfIt(data.bankId) ? "stands until " + end : "waits for another one, until " + end;
    }
    // All reasons are gathered instead of stopping at the first, since removing one wouldn't help
    // while another remains.
    Reasons reasons;
    AddMissedTargets(player, pack, reasons);
    AddLimits(player, offer, pack, reasons);
    AddReasonsOfKind(offer, reasons);
    if (!reasons.empty()) return fmt::format("{}", fmt::join(reasons, ", "));
    // Asked only when nothing above keeps the pack back and the offer isn't active. Even then
    // there may be no next pack.
    const auto next = offer.GetCurrentMainBankItemIfInactive();
    if (!next) return "lacks a partner or a row in the market, or another one before it does";
    // For a pack with an image the same bundle is enough: if a sibling from its bundle is next,
    // this one comes along with it.
    return next->id == pack.id || (next->bundle == pack.bundle && pack.type == BankType::WithImage)
               ? "comes next"
               : fmt::format("comes after {}", next->id);
}

}  // namespace

// Asking what comes next moves the counters of levels: they get back what they had.
std::string ReportOffers(Player& player) {
    // A copy, not a reference, since the checks below write to the original.
    const auto counters = player.GetData().LevelRangeShowsData;
    std::string report;
    for (BankType type : SpecialOffersController::SupportedOfferTypes())
        for (const auto& pack : game::library::BankLibrary::Instance()->GetItemsByType(type)) {
            // There may be no controller for the type yet; such packs still get their line.
            auto* offer = SpecialOffersController::Instance()->GetOffer(type);
            report +=
                fmt::format("{} {}\n", NameOf(*pack),
                            offer ? StateOf(player, *offer, *pack) : "has to wait until the server has told its time");
        }
    player.GetData().LevelRangeShowsData = counters;
    return report.empty() ? "the tables have none" : report;
}

}  // namespace devtools

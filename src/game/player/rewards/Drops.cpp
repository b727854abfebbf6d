/*
 * Turns rewards from the tables into items with a type, an id, a value and a ready text, and sums
 * them up in a Drops. Money and boosts are lists, while lives and endless minutes are one item
 * each that is there even with the value 0. Tables are to be checked with AreKnown first, because
 * the constructors throw for an unknown kind. Later, parts are added or taken out by value alone,
 * so an item that is used up stays in its list with 0.
 */
#include "game/player/rewards/Drops.h"

#include <fmt/format.h>

#include "base/Text.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/player/document/ResourceData.h"

namespace game::player {

namespace {

// Shortens from 2000 on and cuts off the rest: 1999 stays "1999", 2500 becomes "2K", and 2000000
// goes through the loop twice and becomes "2KK".
std::string ShortNumber(int value) {
    std::string thousands;
    for (; value >= 2000; value /= 1000) thousands += "K";
    return std::to_string(value) + thousands;
}

const char* PostfixOf(DropItem::PreviewSize size) {
    switch (size) {
        case DropItem::PreviewSize::VerySmall: return "_64";
        case DropItem::PreviewSize::Small: return "_128";
        default: return "";
    }
}

// Being noreturn, it lets GetPreview end in its default case without a return value.
[[noreturn]] void RefuseDrop() { throw std::invalid_argument("Unknown drop type!"); }

}  // namespace

DropItem MoneyDropItem(int currencyID, int count, const std::string& prefix) {
    return {DropItem::CURRENCY_DROP, currencyID, count, prefix + ShortNumber(count)};
}
DropItem BoostDropItem(int boostID, int count, const std::string& prefix) {
    return {DropItem::BOOST_DROP, boostID, count, prefix + ShortNumber(count)};
}
DropItem LivesDropItem(int livesCount) { return {DropItem::LIVES_DROP, 3, livesCount, "x" + ShortNumber(livesCount)}; }
DropItem InfiniteLivesDropItem(int duration) {
    // Each new Drops comes through here for its default infiniteLives, perhaps before there are
    // any texts; then the unit is a plain "m", as in "60m".
    const auto* texts = library::LocaleLibrary::Instance();
    const auto locale = texts ? texts->Locale() : nullptr;
    return {DropItem::INFINITE_LIVES_DROP, 0, duration,
            ShortNumber(duration) + (locale ? locale->shared.time.minutes : "m")};
}

engine::SpritePtr DropItem::GetPreview(PreviewSize size) const {
    auto& assets = *assets::GameAssetsController::Instance();
    const char* postfix = PostfixOf(size);
    switch (type) {
        case CURRENCY_DROP: return assets.MainUi()->GetSprite(fmt::format("currency_{}{}", id, postfix), true);
        case BOOST_DROP: return assets.GetSpriteFromAtlasByName("BoostsAtlas", fmt::format("boost_{}{}", id, postfix));
        case LIVES_DROP: return assets.MainUi()->GetSprite(fmt::format("ico_lives_01{}", postfix));
        case INFINITE_LIVES_DROP: return assets.MainUi()->GetSprite(fmt::format("ico_lives_01b{}", postfix));
        default: RefuseDrop();
    }
}

int DropItem::Turns() const {
    // A boost that the library doesn't have gives 0 turns, and Amount then falls back to the
    // count. Three boosts of 5 turns each give 15.
    const auto boost = type == BOOST_DROP ? library::BoostLibrary::Instance()->GetItem(id) : nullptr;
    return boost ? boost->GetTurns() * value : 0;
}

std::string DropItem::Amount(const std::string& ahead) const {
    // Turns go before the count: a boost that gives any is shown by them, whatever text was asked
    // for ahead.
    if (const int turns = Turns(); turns > 0) return "+" + std::to_string(turns);
    // There is room for four digits.
    const std::string text =
        value < 10'000 ? text::Replace(valueText, ShortNumber(value), std::to_string(value)) : valueText;
    // The text may already carry its prefix from when it was made, so "x5" with "x" ahead stays
    // "x5", while "5" becomes "x5". Likewise 2500 made as "x2K" reads "x2500" by now, but 12000
    // keeps its "12K".
    return type == INFINITE_LIVES_DROP || text.starts_with(ahead) ? text : ahead + text;
}

Drops::Drops(const std::vector<shared::DropData>& dropDatas) {
    // Lives and minutes from several entries are added up, in 64 bits so that the sum can't
    // overflow on the way. Currencies and boosts aren't merged: two entries for one id stay two
    // items.
    int64_t livesCount = 0, minutes = 0;
    for (auto& drop : dropDatas) {
        switch (drop.Id()) {
            case DropItem::CURRENCY_DROP:
                for (auto& [id, count] : drop.data.currency) money.push_back(MoneyDropItem(id, count));
                break;
            case DropItem::BOOST_DROP:
                for (auto& [id, count] : drop.data.boost) boosts.push_back(BoostDropItem(id, count));
                break;
            case DropItem::LIVES_DROP: livesCount += drop.data.lives; break;
            case DropItem::INFINITE_LIVES_DROP: minutes += drop.data.unlLives; break;
            default: RefuseDrop();
        }
    }
    lives = LivesDropItem(Within32Bits(livesCount));
    infiniteLives = InfiniteLivesDropItem(Within32Bits(minutes));
}

Drops::Drops(const std::vector<DropItem>& dropItems) {
    for (auto& item : dropItems) {
        switch (item.type) {
            case DropItem::CURRENCY_DROP: money.push_back(item); break;
            case DropItem::BOOST_DROP: boosts.push_back(item); break;
            // Made anew instead of only raising the value, so that the text fits the sum: 3 and 2
            // lives give "x5".
            case DropItem::LIVES_DROP: lives = LivesDropItem(lives.value + item.value); break;
            case DropItem::INFINITE_LIVES_DROP:
                infiniteLives = InfiniteLivesDropItem(infiniteLives.value + item.value);
                break;
            default: RefuseDrop();
        }
    }
}

// Looks for the same sprite names that GetPreview uses for the normal size, which has no postfix.
// Without the main UI's pictures, each currency and boost counts as known, and only the kind is
// checked for the rest.
bool Drops::AreKnown(const std::vector<shared::DropData>& dropDatas) {
    const auto* assets = assets::GameAssetsController::Instance();
    const bool isSeen = assets && assets->MainUi();  // or there are no pictures at all
    const auto hasCurrency = [&](const shared::CurrencyCount& money) {
        return !isSeen || assets->MainUi()->GetSprite(fmt::format("currency_{}", money.currencyID), true);
    };
    const auto hasBoost = [&](const shared::BoostCount& boost) {
        return !isSeen || assets->GetSpriteFromAtlasByName("BoostsAtlas", fmt::format("boost_{}", boost.boostID));
    };
    return std::ranges::all_of(dropDatas, [&](const shared::DropData& drop) {
        if (drop.Id() == DropItem::CURRENCY_DROP) return std::ranges::all_of(drop.data.currency, hasCurrency);
        if (drop.Id() == DropItem::BOOST_DROP) return std::ranges::all_of(drop.data.boost, hasBoost);
        return drop.IsOfKnownKind();
    });
}

Drops Drops::CreateMoneyDrop(int hardCount) {
    return Drops(std::vector{MoneyDropItem(shared::HardCurrency, hardCount)});
}

DropItem Drops::GetMoneyDropByCurrencyId(int currencyId) const {
    auto found = std::ranges::find(money, currencyId, &DropItem::id);
    return found == money.end() ? MoneyDropItem(currencyId, 0) : *found;
}
int Drops::GetBoostDropCount(int boostId) const {
    auto found = std::ranges::find(boosts, boostId, &DropItem::id);
    return found == boosts.end() ? 0 : found->value;
}
bool Drops::IsEmpty() const {
    // Looks at values and not at the length of the lists, since items that are used up remain in
    // them. A value below 0 counts as something.
    auto isNothing = [](const DropItem& item) { return item.value == 0; };
    return std::ranges::all_of(money, isNothing) && std::ranges::all_of(boosts, isNothing) && isNothing(lives) &&
           isNothing(infiniteLives);
}

std::vector<DropItem> Drops::Items() const {
    std::vector<DropItem> items = money;
    items.insert(items.end(), boosts.begin(), boosts.end());
    // Only lives and endless minutes are left out at 0; money and boosts are listed with any
    // value.
    for (const DropItem& some : {lives, infiniteLives})
        if (some.value > 0) items.push_back(some);
    return items;
}

// Lives and minutes are matched by type alone, the others by type and id. A part that matches no
// item changes nothing, and valueText keeps the old amount.
void Drops::ChangeItem(const DropItem& part, int delta) {
    if (part.type == DropItem::LIVES_DROP) lives.value += delta;
    if (part.type == DropItem::INFINITE_LIVES_DROP) infiniteLives.value += delta;
    for (auto* items : {&money, &boosts})
        for (DropItem& item : *items)
            if (item.type == part.type && item.id == part.id) item.value += delta;
}

}  // namespace game::player

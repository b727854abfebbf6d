/*
 * Replaces rewards and prices written as text by records, throughout a JSON document. ReadRewards
 * first takes the titles and ids of currency and boost from the document, then goes down through
 * each table. Where a known key holds a string, its parts become drops, or prices under "price",
 * and the result is written over the string. Errors get the name of the table they arose in.
 */
#include "pack/Rewards.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/Text.h"
#include "game/shared/Rewards.h"

namespace {

using game::shared::DropData;
using game::shared::PriceData;

constexpr std::string_view Keys[] = {"price",        "drop",          "drops",         "dayDrop",
                                     "initialDrops", "firstSpinDrop", "secondSpinDrop"};

struct Titles {
    struct Row {
        int id = 0;
        std::string title;
        FIELDS(id, title)
    };
    std::vector<Row> currency, boost;
    FIELDS(currency, boost)
};

// Gives a pointer into rows, so a missing title is nullptr and no id has to be set aside to mean
// "none".
const int* IdOf(const std::vector<Titles::Row>& rows, std::string_view title) {
    auto row = std::ranges::find(rows, title, &Titles::Row::title);
    return row == rows.end() ? nullptr : &row->id;
}

DropData ReadReward(std::string_view words, const Titles& titles) {
    // Only the first blank divides, so a title may contain blanks. "40 keys" gives 40 and "keys",
    // which is looked up in currency, then in boost; "lives" and "minutes" go before both.
    const size_t blank = words.find(' ');
    const auto count = text::ToNumber<int>(words.substr(0, blank));
    const std::string_view what = blank == words.npos ? "" : words.substr(blank + 1);
    if (!count) throw std::runtime_error(fmt::format("\"{}\" doesn't say how many", words));
    if (what == "lives") return {._id = DropData::LIVES, .data = {.lives = *count}};
    if (what == "minutes") return {._id = DropData::INFINITE_LIVES, .data = {.unlLives = *count}};
    if (auto* id = IdOf(titles.currency, what))
        return {._id = DropData::CURRENCY, .data = {.currency = {{*id, *count}}}};
    if (auto* id = IdOf(titles.boost, what)) return {._id = DropData::BOOST, .data = {.boost = {{*id, *count}}}};
    throw std::runtime_error(fmt::format("\"{}\": there is no such reward", words));
}

std::vector<PriceData> PricesOf(const std::vector<DropData>& rewards) {
    std::vector<PriceData> prices;
    for (auto& reward : rewards) {
        if (reward._id != DropData::CURRENCY && reward._id != DropData::LIVES)
            throw std::runtime_error("prices are paid in currency or lives");
        prices.push_back({reward._id, {reward.data.currency, reward.data.lives}});
    }
    return prices;
}

void ReadRewardsIn(Json& part, const Titles& titles) {
    if (auto* list = std::get_if<Json::List>(&part.value))
        for (Json& item : *list) ReadRewardsIn(item, titles);
    auto* record = std::get_if<Json::Record>(&part.value);
    if (!record) return;
    for (auto& [key, field] : *record) {
        auto* said = std::get_if<std::string>(&field.value);
        // Anything but a string under one of the known keys is searched further inside; a plain
        // value there stays as it is.
        if (!said || !std::ranges::count(Keys, key)) {
            ReadRewardsIn(field, titles);
            continue;
        }
        std::vector<DropData> rewards;
        // Trim is needed: after the split at the comma " 1 maul" begins with a blank, and
        // ReadReward would find nothing before it to read as a count.
        for (std::string_view words : text::Split(*said, ',')) rewards.push_back(ReadReward(text::Trim(words), titles));
        // The words are views into the string that field holds, so field may be overwritten only
        // after all rewards are read.
        field = key == "price" ? json::Write(PricesOf(rewards)) : json::Write(rewards);
    }
}

}  // namespace

void ReadRewards(Json& document) {
    Titles titles;
    json::Read(document, titles);
    for (auto& [table, rows] : std::get<Json::Record>(document.value)) try {
            ReadRewardsIn(rows, titles);
        } catch (const std::exception& error) {
            throw std::runtime_error(fmt::format("{}: {}", table, error.what()));
        }
}

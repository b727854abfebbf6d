/*
 * Compares two JSON documents by going down through both at once, and writes a line for each
 * difference with its path.
 */
#include "player/Changes.h"

#include <fmt/format.h>

namespace {

void Compare(const Json& before, const Json& after, const std::string& path, std::string& changes) {
    auto *oldRecord = std::get_if<Json::Record>(&before.value), *newRecord = std::get_if<Json::Record>(&after.value);
    auto *oldList = std::get_if<Json::List>(&before.value), *newList = std::get_if<Json::List>(&after.value);
    if (oldRecord && newRecord) {
        // Only keys that both records have are compared; one that is new or gone gives no line.
        for (auto& [key, value] : *newRecord)
            if (auto* old = before.Find(key)) Compare(*old, value, path.empty() ? key : path + "." + key, changes);
    } else if (oldList && newList) {
        // Items are matched by place, not by content: [1,2,3] becoming [2,3] at x gives "x[0] 1 ->
        // 2", "x[1] 2 -> 3" and "x has 2 instead of 3".
        for (size_t i = 0; i < newList->size(); ++i) {
            const std::string place = fmt::format("{}[{}]", path, i);
            if (i < oldList->size())
                Compare((*oldList)[i], (*newList)[i], place, changes);
            else
                changes += fmt::format("{} = {}\n", place, (*newList)[i].Write());
        }
        if (newList->size() < oldList->size())
            changes += fmt::format("{} has {} instead of {}\n", path, newList->size(), oldList->size());
    } else if (before.Write() != after.Write() && path != "stamp") {
        changes += fmt::format("{} {} -> {}\n", path, before.Write(), after.Write());
    }
}

}  // namespace

std::string Changes(const Json& before, const Json& after) {
    std::string changes;
    Compare(before, after, "", changes);
    return changes;
}

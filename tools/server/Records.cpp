/*
 * Sums up a message of records in one line for people and says where their keys differ from what
 * `tables` expects. DescribeRecords parses the list, DescribeRecord gathers the keys that apply to
 * a record's table and kind, and Complaints compares them with the data. Nothing is changed or
 * refused; the result is only a text.
 */
#include "server/Records.h"

#include <fmt/core.h>

#include <algorithm>
#include <vector>

#include "base/Text.h"

namespace devserver {

namespace {

std::string TextIn(const Json& record, const char* key) {
    const Json* value = record.Find(key);
    const auto* text = value ? std::get_if<std::string>(&value->value) : nullptr;
    return text ? *text : "";
}

// "text?" becomes "text": the mark means that the key may be lacking.
std::string Known(std::string_view key) { return std::string(key.substr(0, key.find('?'))); }

void AddKeys(const Json& tables, const std::string& name, std::vector<std::string>& keys) {
    // A name without a list adds nothing, so a kind needs a list only if it has keys of its own.
    if (const Json* list = tables.Find(name))
        for (const Json& key : std::get<Json::List>(list->value)) keys.push_back(std::get<std::string>(key.value));
}

std::string Complaints(const Json& data, const std::vector<std::string>& keys) {
    std::string text;
    // A key that one list requires stays required even if another list has it with a question
    // mark.
    for (const std::string& key : keys)
        if (!key.ends_with('?') && !data.Find(key)) text += fmt::format(", lacks {}", key);
    if (const auto* record = std::get_if<Json::Record>(&data.value))
        for (auto& [key, value] : *record)
            if (std::ranges::find(keys, key, Known) == keys.end()) text += fmt::format(", has an unknown {}", key);
    return text;
}

std::string DescribeRecord(const Json& record, const Json& tables) {
    const std::string table = TextIn(record, "table");
    const Json* data = record.Find("data");
    if (!data || !tables.Find(table)) return fmt::format("\"{}\" (no such table)", table);
    // The status goes before the type. Table "gift" with the status "new" makes "gift new", which
    // is both the name shown and the name of the list with that kind's keys.
    const std::string status = TextIn(*data, "status"), kind = status.empty() ? TextIn(*data, "type") : status;
    const std::string name = kind.empty() ? table : table + " " + kind;
    std::vector<std::string> keys;
    AddKeys(tables, "common", keys);
    AddKeys(tables, table, keys);
    if (!kind.empty()) AddKeys(tables, name, keys);
    const std::string complaints = Complaints(*data, keys);
    // Each complaint begins with ", ", so the first two characters are cut off.
    return complaints.empty() ? name : fmt::format("{} ({})", name, complaints.substr(2));
}

}  // namespace

std::string DescribeRecords(std::string_view message, const Json& tables) {
    std::vector<std::string> records;
    try {
        const Json list = Json::Parse(message);
        // std::get throws if the value is no list. An exception from a single record also makes
        // the whole message count as unreadable.
        for (const Json& record : std::get<Json::List>(list.value)) records.push_back(DescribeRecord(record, tables));
    } catch (const std::exception& error) {  // no JSON, or no list
        return fmt::format("unreadable records: {}", error.what());
    }
    return fmt::format("{} record{}: {}", records.size(), records.size() == 1 ? "" : "s", text::Join(records, ", "));
}

}  // namespace devserver

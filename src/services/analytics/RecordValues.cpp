/*
 * Picks values out of a record by their names. Each call writes the whole record to JSON first, so
 * ask for several names at once.
 */
#include "services/analytics/RecordValues.h"

#include "base/Text.h"
#include "services/analytics/GameEventData.h"

namespace services {

Json::Record ValuesOf(const GameEventData& record, std::string_view names) {
    const Json all = json::Write(record);
    Json::Record values;
    // NextName must take the name off the front of `names`, or the loop wouldn't end.
    while (!names.empty()) {
        const std::string name(text::NextName(names));
        if (const Json* value = all.Find(name)) values.emplace_back(name, *value);
    }
    return values;
}

std::string TextOf(const Json& value) {
    // The text "production" comes out without quotes, the number 7 as "7".
    const auto* text = std::get_if<std::string>(&value.value);
    return text ? *text : value.Write();
}

Parameters TextsOf(const GameEventData& record, std::string_view names) {
    Parameters texts;
    for (auto& [name, value] : ValuesOf(record, names)) texts.emplace_back(name, TextOf(value));
    return texts;
}

}  // namespace services

#pragma once
#include <string_view>

#include "base/Json.h"
#include "services/analytics/providers/Providers.h"

namespace services {

class GameEventData;

// Some of a record's values for a provider: "library, level_id". What the record doesn't have is left out.
Json::Record ValuesOf(const GameEventData& record, std::string_view names);
Parameters TextsOf(const GameEventData& record, std::string_view names);
std::string TextOf(const Json& value);  // a text as it stands, anything else as JSON

}  // namespace services

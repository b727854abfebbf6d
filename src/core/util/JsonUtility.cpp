#include "core/util/JsonUtility.h"

#include "base/Log.h"

namespace core {

void JsonUtility::LogFailure(const std::string& type, std::string_view jsonString) {
    constexpr size_t Quoted = 100;  // ids of the player may stand further back, and logs leave the device
    logs::Error("Error parsing JSON: type:[{}] source JSON:[{}]", type, text::Prefix(jsonString, Quoted));
}

}  // namespace core

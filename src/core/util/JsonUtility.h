#pragma once
#include "base/Json.h"
#include "base/Text.h"

namespace core {

struct JsonUtility {
    // A failure is logged with the type's name and the beginning of the text, then thrown on.
    template <class T>
    static T FromJson(std::string_view jsonString) {
        try {
            return ::FromJson<T>(jsonString);
        } catch (const JsonError&) {
            LogFailure(text::TypeName(typeid(T)), jsonString);
            throw;
        }
    }

private:
    static void LogFailure(const std::string& type, std::string_view jsonString);
};

}  // namespace core

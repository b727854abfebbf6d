#pragma once
#include "core/util/SerializeDictionary.h"

namespace game::library {

using StringStringDict = core::SerializeDictionary<std::string, std::string>;

// Texts by key, for what has to speak before the tables are there.
class LocalizationLibrary {
public:
    ~LocalizationLibrary() {
        if (_instance == this) Clear();
    }
    static LocalizationLibrary* Instance() { return _instance; }  // the one in use, or null
    void Init() { _instance = this; }
    static void Clear() { _instance = nullptr; }

    int version = 0;
    StringStringDict dict;
    FIELDS(version, dict)

private:
    static inline LocalizationLibrary* _instance = nullptr;
};

// The languages that there are, by their codes.
struct LanguagesList {
    std::vector<std::string> available;
    std::string default_;
    FIELDS(available, default_)
};

}  // namespace game::library

#pragma once
#include "game/library/LibrariesData.h"
#include "game/library/LibraryList.h"
#include "game/shared/PlayerFacts.h"

// The smallest document that the game could run with, changed by a text such as R"({"level":[{"id":7,"pointId":1}]})":
// lists in it replace those of the document, records only the fields that they name.
inline std::shared_ptr<const game::library::LibrariesData> TestDocument(std::string_view changes = "{}") {
    auto document = std::make_shared<game::library::LibrariesData>();
    FromJson(R"({"control":{"client":{"lives":{"max":5,"autoIncrementTime":1800},"m3":{"score":{"win":1}}}},
                 "chests":[{"id":1,"type":{"type":1,"rating":20},"arrayDrop":[{}]},
                           {"id":2,"type":{"type":3,"count":10},"arrayDrop":[{}]}],
                 "daily":[{"id":1,"days":[{},{},{},{},{},{},{}]},{"id":2,"days":[{},{},{},{},{},{},{}]}],
                 "boost":[{"id":1},{"id":2},{"id":3},{"id":4},{"id":12},{"id":17}],
                 "market":[{"id":12,"drop":[{"data":{"boost":[{"boostID":5},{"boostID":7}]}}]},{"id":14},{"id":15}],
                 "zone":[{"id":1}]})",
             *document);
    FromJson(changes, *document);
    return document;
}

// The tables, filled from such a document, until the test ends.
struct TestLibrary {
    explicit TestLibrary(std::string_view changes = "{}") { list.LoadData(TestDocument(changes)); }
    game::library::LibraryList list;
};

// A player who is somewhere on the map, and fits what wants that level or "all".
struct TestPlayer : game::shared::PlayerFacts {
    explicit TestPlayer(int level = 1) : level(level) {}
    bool CheckTargeting(const std::vector<game::shared::ResponseTargeting>& targeting) const override {
        return std::ranges::all_of(targeting, [this](auto& entry) {
            return entry.data.all || (entry.data.level.min <= level && level <= entry.data.level.max);
        });
    }
    int CurrentLevelOrder() const override { return level; }
    int RawCurrentLevelOrder() const override { return level; }

    int level;
};

struct TestDevice : game::shared::DeviceSettings {
    std::string Locale() const override { return locale; }
    void SetLocale(const std::string& value) override { locale = value; }
    int LibVersionCode() const override { return libVersionCode; }
    void SetLibVersionCode(int value) override { libVersionCode = value; }

    std::string locale = "en";
    int libVersionCode = 0;
};

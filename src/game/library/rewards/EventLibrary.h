#pragma once
#include "game/library/BaseLibrary.h"
#include "game/library/map/LevelLibrary.h"
#include "game/shared/Targeting.h"

namespace game::library {

// Ids of the paid spins by the columns that they have.
struct PaidSpin {
    int twoColumns = 0, threeColumns = 0, fourColumns = 0, fiveColumns = 0;

    void Fields(JsonFields& list) {  // the C in these keys is the Cyrillic one
        list.All("two\u0421olumns, three\u0421olumns, four\u0421olumns, five\u0421olumns", twoColumns, threeColumns,
                 fourColumns, fiveColumns);
    }
};

struct Spins {
    int freeSpin = 0;
    PaidSpin paidSpin;
    FIELDS(freeSpin, paidSpin)
};

struct EventData {
    std::string type;  // what kind of event it is
    std::vector<ELevelHardness> difficultyCurve;
    // In seconds: how long a run of the event lasts, and how long it stays away afterwards. A roulette has two such
    // pauses: after runs in which the player has bought a spin, and after all others. -1: the event doesn't come back.
    int duration = 0, iteration = -1, iterationPaying = 0, iterationFail = 0;
    Spins spins;
    std::vector<shared::DropData> firstSpinDrop, secondSpinDrop;
    int startOnLevel = 0;  // the level order that the player must have reached
    uint64_t begin = 0, end = 0;
    FIELDS(type, difficultyCurve, duration, iterationPaying, iterationFail, spins, firstSpinDrop, secondSpinDrop,
           startOnLevel, iteration, begin, end)
};

struct EventLibItem : BaseLibItem {
    std::vector<shared::ResponseTargeting> targeting;
    std::vector<shared::DropData> drop;
    EventData event;
    std::string description;
    int bundle = 0;                    // the bundle with the event's pictures
    std::vector<int> incompatibility;  // events that keep it from beginning while they last
    FIELDS_AFTER(BaseLibItem, targeting, drop, event, description, bundle, incompatibility)
};

class EventLibrary final : public BaseItemListLibrary<EventLibrary, EventLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Row<EventLibItem> GetItemByType(const std::string& type) const {
        return FindItem([&](auto& item) { return item.event.type == type; });
    }
};

}  // namespace game::library

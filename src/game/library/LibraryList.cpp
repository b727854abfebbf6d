/*
 * Binds each part of a library document to the table that serves it, so that loading, checking and
 * the filter all run over one list. The constructor registers the tables through Add, which wraps
 * each in a closure that loads and one that checks. LoadData hands each table its part, or null to
 * empty it. IsDataValid looks at a document without loading it, and adds two checks that span
 * several parts: levels against control, and zones against levels and bundles.
 */
#include "game/library/LibraryList.h"

#include <unordered_set>

#include "base/Log.h"
#include "base/Ordered.h"
#include "game/library/LibrariesData.h"

namespace game::library {

namespace {

// The player's level is looked up in the list of levels, up to the last one that is offered.
bool HasLevelsUpToLast(const LibrariesData& document) {
    // A set, so neither the order of the rows nor a number that occurs twice matters. Event levels
    // don't fill a gap.
    OrderedSet<int> orders;
    for (auto& level : document.level)
        if (level.IsUsual()) orders.insert(level.pointId);
    const int last = document.control.client.lastLevel;
    // Stops at the first number that is missing, or at last + 1 if none is. With last 3, levels 1,
    // 2 and 3 lead to 4 and pass; levels 1 and 3 lead to 2, which the log then names. A last of 0
    // passes without any level, a negative one fails.
    int order = 1;
    while (order <= last && orders.contains(order)) ++order;
    if (last >= 0 && order > last) return true;
    logs::Error("control: lastLevel is {}, but there is no level {}", last, order);
    return false;
}

// The map shows the place of each level that can be reached, and has nothing to begin with if there is none.
bool HasPicturesOfZones(const LibrariesData& document) {
    // Ids rather than numbers on the map, since zones list their levels by id.
    OrderedSet<int> withinReach;
    for (auto& level : document.level)
        if (level.IsUsual() && level.pointId <= document.control.client.lastLevel) withinReach.insert(level.id);
    for (auto& zone : document.zone) {
        // One level within reach is enough to need the picture. A zone with none may name a bundle
        // that is absent. Otherwise exactly one bundle must have the id, so two of them fail as
        // well.
        const bool isWithinReach = std::ranges::any_of(zone.levels, [&](int id) { return withinReach.contains(id); });
        if (!isWithinReach || std::ranges::count(document.bundle, zone.pictureMap, &shared::BundleLibItem::id) == 1)
            continue;
        logs::Error("zone {}: its picture is to be bundle {}, which there isn't", zone.id, zone.pictureMap);
        return false;
    }
    if (document.zone.empty()) logs::Error("zone: there is none");
    return !document.zone.empty();
}

// A table that has an id twice would throw at whoever asks for a row.
template <class Item>
bool HasEachIdOnce(const char* name, const std::vector<Item>& items) {
    std::unordered_set<int> ids;
    // The insertion reports false for an id that is in the set already: ids 4, 7, 4 stop at the
    // third item.
    const auto again = std::ranges::find_if(items, [&](const Item& item) { return !ids.insert(item.id).second; });
    if (again != items.end()) logs::Error("{}: two have the id {}", name, again->id);
    return again == items.end();
}
// Takes the parts that aren't lists and so have no ids to compare. For vectors the overload above
// wins, being the more specialized.
template <class Record>
bool HasEachIdOnce(const char*, const Record&) {
    return true;
}

}  // namespace

template <class Table, class Part>
void LibraryList::Add(const char* name, Part LibrariesData::*part) {
    // Both closures hold the table, so it lives as long as its entry in _items.
    auto table = std::make_shared<Table>(name);
    _items.push_back({name,
                      [=](const Document& document) {
                          // This pointer leads to the part but shares ownership of the whole
                          // document, so the part isn't copied and can't outlive what it belongs
                          // to. A null document must not be dereferenced and gives a null part.
                          table->Load({document, document ? &((*document).*part) : nullptr});
                      },
                      [=](const LibrariesData& document) {
                          return table->IsValid(document.*part) && HasEachIdOnce(name, document.*part);
                      }});
}

LibraryList::LibraryList() {
    Add<AdvTargetingLibrary>("advTargeting", &LibrariesData::advTargeting);
    Add<AvatarsLibrary>("avatars", &LibrariesData::avatars);
    Add<BankLibrary>("bank", &LibrariesData::bank);
    Add<BankTypeLibrary>("bankType", &LibrariesData::bankType);
    Add<BoostLibrary>("boost", &LibrariesData::boost);
    Add<BundleLibrary>("bundle", &LibrariesData::bundle);
    Add<ChestsLibrary>("chests", &LibrariesData::chests);
    Add<ClanHelpRequestLibrary>("clanHelpRequest", &LibrariesData::clanHelpRequest);
    Add<ClanIconLibrary>("clanIcon", &LibrariesData::clanIcon);
    Add<ControlLibrary>("control", &LibrariesData::control);
    Add<CurrencyLibrary>("currency", &LibrariesData::currency);
    Add<DailyLibrary>("daily", &LibrariesData::daily);
    Add<DailyAdsTVLibrary>("dailyAdsTV", &LibrariesData::dailyAdsTV);
    Add<EventLibrary>("event", &LibrariesData::event);
    Add<FreeSpinLibrary>("dailySpin", &LibrariesData::dailySpin);
    Add<FakeMailLibrary>("fakeMail", &LibrariesData::fakeMail);
    Add<PaidSpinLibrary>("fortune", &LibrariesData::fortune);
    Add<FramesLibrary>("frames", &LibrariesData::frames);
    Add<LevelLibrary>("level", &LibrariesData::level);
    Add<LocaleLibrary>("locale", &LibrariesData::locale);
    Add<MailLibrary>("mails", &LibrariesData::mails);
    Add<MarketLibrary>("market", &LibrariesData::market);
    Add<NotificationLibrary>("notificationMobile", &LibrariesData::notificationMobile);
    Add<RateUsWindowLibrary>("rateWindow", &LibrariesData::rateWindow);
    Add<RewardLibrary>("reward", &LibrariesData::reward);
    Add<StatueLibrary>("statue", &LibrariesData::statue);
    Add<TutorialStepLibrary>("tutorialStep", &LibrariesData::tutorialStep);
    Add<PlatformActionLibrary>("platformAction", &LibrariesData::platformAction);
    Add<ZoneLibrary>("zone", &LibrariesData::zone);
}

void LibraryList::LoadData(const Document& document) {
    for (auto& library : _items) library.load(document);
}

bool LibraryList::IsDataValid(const LibrariesData& document) const {
    // Ends at the first table that fails, so the log needn't name all that is wrong. The checks
    // across parts only run once each table has passed its own.
    return std::ranges::all_of(_items, [&](auto& library) { return library.isValid(document); }) &&
           HasLevelsUpToLast(document) && HasPicturesOfZones(document);
}

std::string LibraryList::GetFilter() const {
    Json::Record filter;
    for (auto& library : _items) filter.emplace_back(library.name, Json::Record());
    return Json(filter).Write();
}

}  // namespace game::library

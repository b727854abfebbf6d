#include "game/library/LibraryList.h"

#include "base/Log.h"
#include "base/Ordered.h"
#include "game/library/LibrariesData.h"

namespace game::library {

namespace {

// The player's level is looked up in the list of levels, up to the last one that is offered.
bool HasLevelsUpToLast(const LibrariesData& document) {
    OrderedSet<int> orders;
    for (auto& level : document.level)
        if (level.IsUsual()) orders.insert(level.pointId);
    const int last = document.control.client.lastLevel;
    int order = 1;
    while (order <= last && orders.contains(order)) ++order;
    if (last >= 0 && order > last) return true;
    logs::Error("control: lastLevel is {}, but there is no level {}", last, order);
    return false;
}

}  // namespace

template <class Table, class Part>
void LibraryList::Add(const char* name, Part LibrariesData::*part) {
    auto table = std::make_shared<Table>(name);
    _items.push_back({name,
                      [=](const Document& document) {
                          table->Load({document, document ? &((*document).*part) : nullptr});
                      },
                      [=](const LibrariesData& document) { return table->IsValid(document.*part); }});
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
    return std::ranges::all_of(_items, [&](auto& library) { return library.isValid(document); }) &&
           HasLevelsUpToLast(document);
}

std::string LibraryList::GetFilter() const {
    Json::Record filter;
    for (auto& library : _items) filter.emplace_back(library.name, Json::Record());
    return Json(filter).Write();
}

}  // namespace game::library

/*
 * Describes the whole document as one struct, with a list of rows for most tables and a single
 * record for control and locale. It is shared as a pointer to const, and a table's rows are
 * pointers into these lists that own the document as a whole. One kept row therefore keeps all
 * tables of its document in memory, and a new document is installed beside the old one instead of
 * being written over it.
 */
#pragma once
#include "game/library/BundleLibrary.h"
#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/map/LevelLibrary.h"
#include "game/library/map/StatueLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/library/prompts/AdvTargetingLibrary.h"
#include "game/library/prompts/RateUsWindowLibrary.h"
#include "game/library/prompts/TutorialStepLibrary.h"
#include "game/library/rewards/ChestsLibrary.h"
#include "game/library/rewards/DailyAdsTVLibrary.h"
#include "game/library/rewards/DailyLibrary.h"
#include "game/library/rewards/EventLibrary.h"
#include "game/library/rewards/RewardLibrary.h"
#include "game/library/rewards/SpinLibrary.h"
#include "game/library/shop/BankLibrary.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/library/shop/CurrencyLibrary.h"
#include "game/library/shop/MarketLibrary.h"
#include "game/library/social/AvatarsLibrary.h"
#include "game/library/social/ClanHelpRequestLibrary.h"
#include "game/library/social/ClanIconLibrary.h"
#include "game/library/social/FakeMailLibrary.h"
#include "game/library/social/FramesLibrary.h"
#include "game/library/social/MailLibrary.h"
#include "game/library/social/NotificationLibrary.h"
#include "game/library/social/PlatformActionLibrary.h"

namespace game::library {

// The document that all tables come in, one for each language. Only who installs documents needs all of this: others
// include the tables that they read.
struct LibrariesData {
    std::string version;  // the version of the tables; empty: the usual ones
    std::string checksum;
    // This list and those below mustn't change once rows have been handed out: a vector that grows
    // moves its elements, and the rows would point to freed memory.
    std::vector<AdvTargetingLibItem> advTargeting;
    std::vector<AvatarsLibItem> avatars;
    std::vector<BankLibItem> bank;
    std::vector<BankTypeLibItem> bankType;
    std::vector<BoostLibItem> boost;
    // Found by id from a zone's pictureMap, and by title, in any case of letters, through
    // BundleLibrary. Two documents are compared by the id and file.crc of these rows.
    std::vector<shared::BundleLibItem> bundle;
    std::vector<ChestsLibItem> chests;
    std::vector<ClanHelpRequestLibItem> clanHelpRequest;
    std::vector<ClanIconLibItem> clanIcon;
    // One record, not a list. Its client part also steers the choice of bundles, through
    // zonesInBuild and lastLevel.
    ControlLibData control;
    std::vector<CurrencyLibItem> currency;
    std::vector<DailyLibItem> daily;
    std::vector<DailyAdsTVLibItem> dailyAdsTV;
    std::vector<EventLibItem> event;
    std::vector<FakeMailLibItem> fakeMail;
    // The paid spins; the free ones are in dailySpin.
    std::vector<PaidSpinLibItem> fortune;
    std::vector<FramesLibItem> frames;
    std::vector<FreeSpinLibItem> dailySpin;
    // A player's progress is matched with pointId among the usual levels, while zones refer to a
    // level by its id.
    std::vector<LevelLibItem> level;
    LocaleLibData locale;
    std::vector<MailLibItem> mails;
    std::vector<MarketLibItem> market;
    std::vector<NotificationLibItem> notificationMobile;
    std::vector<RateUsWindowLibItem> rateWindow;
    std::vector<RewardLibItem> reward;
    std::vector<StatueLibItem> statue;
    std::vector<TutorialStepLibItem> tutorialStep;
    std::vector<PlatformActionLibItem> platformAction;
    // The position in this list isn't the order of play: the first zones are found by sorting on
    // the order field.
    std::vector<ZoneLibItem> zone;
    bool isTaken = false;
    int abId = 0;
    std::string overrideLibrary;  // under this name the document stands in for the usual one; empty: it doesn't
    std::string abTrack;
    // A new table has to be entered here as well as declared above, since the JSON reader and
    // writer know the struct by this list.
    FIELDS(version, checksum, advTargeting, avatars, bank, bankType, boost, bundle, chests, clanHelpRequest, clanIcon,
           control, currency, daily, dailyAdsTV, event, fakeMail, fortune, frames, dailySpin, level, locale, mails,
           market, notificationMobile, rateWindow, reward, statue, tutorialStep, platformAction, zone, isTaken, abId,
           overrideLibrary, abTrack)
};

using Document = std::shared_ptr<const LibrariesData>;

}  // namespace game::library

// Compiled once, in LibrariesData.cpp: every source that did it again would take seconds longer.
extern template void json::Read(const Json& from, game::library::LibrariesData& to);
// Writing is needed besides reading because SetData turns the document back into JSON for the
// backup on the device.
extern template Json json::Write(const game::library::LibrariesData& from);

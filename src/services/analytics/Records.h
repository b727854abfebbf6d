/*
 * Declares records that are filled by their constructors and written out later through Fields.
 * Where records differ only in their name and a fixed text, a template takes both as arguments,
 * and an alias gives each combination a class of its own. Records with values of their own add
 * members and override Fields. Those made without a table can reach providers, but GetJson gives
 * "" for them.
 */
#pragma once
#include "game/shared/EAdsPlace.h"
#include "services/ads/AdRevenueData.h"
#include "services/analytics/GameEventData.h"
#include "services/analytics/StockChange.h"

namespace game::library {
// Declared by name alone, as this header needs only references to it; Records.cpp includes the
// whole type.
struct BankLibItem;
}

// The records of what happens around the levels; LevelRecords.h has those of the levels.
namespace services {

struct PurchasedProductInfo;

// A text as an argument of a template.
template <size_t Size>
struct RecordText {
    // Not explicit, so that a plain literal can stand as a template's argument, which a pointer to
    // it could not. Size counts the closing zero and it is copied, too: "cloud" has Size 6, and
    // `value` can be used as a C string.
    constexpr RecordText(const char (&text)[Size]) { std::copy_n(text, Size, value); }
    // Must stay public: a class can be the type of a template's argument only if its members are.
    char value[Size];
};

// ---- Sessions, start, tutorial

struct SessionsData final : GameEventData {  // "start", or "return" after a long pause
    // No Fields is needed here, as `type` is among the common values.
    explicit SessionsData(const char* kind) : GameEventData("SESSIONS", EBroadcastChannel::Default, "sessions") {
        type = kind;
    }
};

// Has no table, so it is for the providers on its channel and those that pick it by name.
struct LoadingProgressData final : GameEventData {
    LoadingProgressData(bool isComplete, float globalProgress, const char* processName)
        : GameEventData("LOADING_PROGRESS", EBroadcastChannel::Amplitude),
          IsComplete(isComplete),
          GlobalProgress(globalProgress),
          ProcessName(processName) {}
    void Fields(JsonFields& list) override;

    bool IsComplete;
    float GlobalProgress;  // how much of the start is done, 0 to 1
    std::string ProcessName;
};

// The common part of the tutorial records. The templates below add no values, so one Fields serves
// them all.
struct TutorialData : GameEventData {
    TutorialData(const char* name, const char* status, uint32_t step);
    void Fields(JsonFields& list) override;

    std::string status;
    uint32_t step;  // the id of the tutorial's step
};
// The event and its status are fixed by the class and only the step is left to the caller:
// SkipTutorialData(7) has the name "SKIP_TUTORIAL", the status "fail" and the step 7.
template <RecordText Event, RecordText Status>
struct TutorialRecord final : TutorialData {
    explicit TutorialRecord(uint32_t step) : TutorialData(Event.value, Status.value, step) {}
};
using StartTutorialData = TutorialRecord<"START_TUTORIAL", "start">;
using SkipTutorialData = TutorialRecord<"SKIP_TUTORIAL", "fail">;
using CompleteTutorialData = TutorialRecord<"COMPLETE_TUTORIAL", "complete">;

// The provider services find this record by its class and read the members directly, so they rely
// on these names and types as well as on Fields.
struct AchievedLevelData final : GameEventData {
    AchievedLevelData(int levelOrder, int leftMoves, int totalHardSpend)
        : GameEventData("ACHIEVED_LEVEL", EBroadcastChannel::Default),
          LevelOrder(levelOrder),
          LeftMoves(leftMoves),
          TotalHardSpend(totalHardSpend) {}
    void Fields(JsonFields& list) override;
    int LevelOrder, LeftMoves, TotalHardSpend;
};
// Has no table; providers get the description alone, through a cast to this class.
struct UnlockedAchievementData final : GameEventData {
    explicit UnlockedAchievementData(std::string description)
        : GameEventData("UNLOCKED_ACHIEVEMENT", EBroadcastChannel::Default), Description(std::move(description)) {}
    void Fields(JsonFields& list) override;
    std::string Description;
};
// Like the two records above it has no table and is known to the provider services by its class.
struct CompletedRegistrationData final : GameEventData {
    explicit CompletedRegistrationData(std::string method)
        : GameEventData("COMPLETED_REGISTRATION", EBroadcastChannel::Default), RegistrationMethod(std::move(method)) {}
    void Fields(JsonFields& list) override;
    std::string RegistrationMethod;
};

// ---- What the player does on the map and in windows

// What such a record says by itself; each class wants a few of these.
struct MetaValues {
    // Callers name just the members they want, as in {.status = "read", .id = 5}, and must keep to
    // the order of declaration. The order also binds MetaData::Fields, which takes this struct
    // apart by position. The empty defaults make the rest optional.
    std::string type = {};  // the record's type, where its class doesn't fix it
    std::string status = {};
    uint32_t statue = 0;
    std::string tab = {};
    uint32_t bank_id = 0;
    uint16_t reward_id = 0;
    uint32_t id = 0;
    std::string place = {};
    // Written as separate values, such as hard_update and life_update, not as one object.
    StockChange stock = {};
    int clan_id = 0, step = 0;
    uint32_t meta_id = 0;
};

// Writes the same set of values for each of these records, so the classes built on it need no
// Fields of their own; what a record doesn't use goes out with its default.
struct MetaData : GameEventData {
    MetaData(const char* name, const char* fixedType, MetaValues own);
    void Fields(JsonFields& list) override;
    // own.type is read only in the constructor. To change the type afterwards, set the record's
    // `type`.
    MetaValues own;
};
// Without a second argument Type is "", and the type then comes from the caller's MetaValues.
template <RecordText Event, RecordText Type = "">
struct MetaRecord : MetaData {
    // Takes the values by value and moves them on. With the default a record can be made with no
    // arguments, as ProfileMetaData().
    explicit MetaRecord(MetaValues own = {}) : MetaData(Event.value, Type.value, std::move(own)) {}
};
using AlreadyPassedLevelMetaData = MetaRecord<"ALREADY_PASSED_LEVEL_META", "last level">;
using AutoEventMetaData = MetaRecord<"AUTO_EVENT_META", "auto_event">;
using ClanLivesMetaData = MetaRecord<"CLAN_LIVE_META", "team">;
using ClickStartMetaData = MetaRecord<"CLICK_START_META", "play_button">;
using CloudsMetaData = MetaRecord<"CLOUD_META", "cloud">;
using CompasMetaData = MetaRecord<"COMPAS_META", "compas">;
using CreateClanMetaData = MetaRecord<"CLAN_CREATE_META", "create_team">;
using CreateCustomizationMetaData = MetaRecord<"CREATE_CUSTOMIZATION", "create_customization">;
using EventMetaData = MetaRecord<"EVENT_META", "Event">;
using FbLoginMetaData = MetaRecord<"FB_LOGIN_META", "fb_connection">;
using FriendsMetaData = MetaRecord<"FRIENDS_META", "friends">;
using LeaderBoardMetaData = MetaRecord<"LEADER_BOARD_META", "leader board">;
using NextLevelMetaData = MetaRecord<"NEXT_LEVEL_META", "next level">;
using NextLevelPillowMetaData = MetaRecord<"NEXT_LEVEL_PILLOW_META", "next level pillow">;
using ProfileMetaData = MetaRecord<"PROFILE_META", "profile">;
using RateWindowMetaData = MetaRecord<"RATE_WINDOW_META", "rate_window">;
using SettingsMetaData = MetaRecord<"SETTINGS_META", "settings">;
using StatuesMetaData = MetaRecord<"STATUES_OPEN_WINDOW_META", "statue">;
using TeamMetaData = MetaRecord<"TEAM_META", "team">;
// What the player got or gave, its kind the `type`: "market", "reward", "boost_use" ...
using DropChangedMetaData = MetaRecord<"DROP_CHANGED_META">;

// The status is fixed as well, so there is nothing for the caller to give.
struct BankWindowMetaData final : MetaData {
    BankWindowMetaData() : MetaData("BANK_WINDOW_META", "market", {.status = "view"}) {}
};
struct PostItemClickMetaData final : MetaData {
    PostItemClickMetaData() : MetaData("POST_ITEM_CLICK_META", "mail", {.status = "read"}) {}
};
// The window's name becomes the record's type, and the id goes to meta_id, not to id: ("shop", 5)
// gives the type "shop", the status "open", meta_id 5 and id 0.
struct OpenWindowMetaData final : MetaData {
    explicit OpenWindowMetaData(const char* window, uint32_t id = 0)
        : MetaData("OPEN_WINDOW_META", window, {.status = "open", .meta_id = id}) {}
};
// Takes no id, so meta_id stays 0 and a closing can be matched with its opening by the type alone.
struct CloseWindowMetaData final : MetaData {
    explicit CloseWindowMetaData(const char* window) : MetaData("CLOSE_WINDOW_META", window, {.status = "close"}) {}
};
struct AdsWindowMetaData final : MetaData {  // "complited", with this "i", once the advert is over
    AdsWindowMetaData(game::shared::EAdsPlace from, const StockChange& reward, const char* status = "complited")
        : MetaData("ADS_WINDOW_META", "ads window", {.status = status, .place = GetPlace(from), .stock = reward}) {}
    // Static, since the constructor needs it for the base's argument, before the object is
    // complete.
    static const char* GetPlace(game::shared::EAdsPlace from);
};

// ---- Adverts and real money: GameAnalyticsController makes these

struct AdsData final : GameEventData {
    // Takes the choices as enums, but place, status and type are kept as texts in small letters.
    AdsData(game::shared::EAdsPlace place, EAdStatus status, EAdType type, const StockChange& reward,
            AdRevenueData revenue);
    void Fields(JsonFields& list) override;
    std::string place, status;
    StockChange reward;
    AdRevenueData revenue;  // what the advert has earned; empty until the network has told
};

// Where something was bought, as LogBankEvent is told.
namespace GamePlaceTag {
// These tags aren't always the place that a record writes: MainLocationPaymentData has "market",
// SlotsWindowPaymentData "roulette" and ActionWindowPaymentData "sales".
inline constexpr const char StartLevel[] = "start_level", InsideLevel[] = "inside_level", FailLevel[] = "fail_level",
                            MainLocation[] = "main_location", EventLocation[] = "event_location",
                            LivesWindow[] = "lives_window", ActionWindow[] = "action_window", Statue[] = "statue",
                            SlotWindow[] = "slot_window", FrameWindow[] = "frame_window",
                            AvatarWindow[] = "avatar_window", WithImageOffer[] = "withImage_offer";
}

struct PaymentsData : GameEventData {
    // Reads the product and the bank's item during construction and keeps no reference to them, so
    // they may go away afterwards.
    PaymentsData(const char* name, const char* place, const PurchasedProductInfo& productInfo,
                 const game::library::BankLibItem& bankItem);
    void Fields(JsonFields& list) override;

    std::string place, transaction_id;
    uint32_t bank_id, bank_id_type;
    double net, gross;  // dollars: what the store leaves of it, and the price
    std::string product_id, purchase_token, status;
    // localizedPrice must stay declared before local_gross_value, which is initialized from it:
    // members are set in the order of declaration, whatever the constructor's list says.
    float localizedPrice, local_gross_value;
    std::string local_gross_currency;
    std::string receipt, isoCurrencyCode;  // for providers alone: the maker's server doesn't get these
};
// Fixes the event's name and the written place by the class, so that a caller can't combine them
// wrongly.
template <RecordText Event, RecordText Place>
struct PaymentRecord : PaymentsData {
    PaymentRecord(const PurchasedProductInfo& productInfo, const game::library::BankLibItem& bankItem)
        : PaymentsData(Event.value, Place.value, productInfo, bankItem) {}
};
using AvatarsWindowPaymentData = PaymentRecord<"AVATARS_WINDOW_IN_APP", "avatar">;
using EventLocationPaymentData = PaymentRecord<"EVENT_LOCATION_IN_APP", "event_location">;
using FailLevelPaymentData = PaymentRecord<"FAIL_LEVEL_IN_APP", "fail_level">;
using FramesWindowPaymentData = PaymentRecord<"FRAMES_WINDOW_IN_APP", "frame">;
using InsideLevelPaymentData = PaymentRecord<"INSIDE_LEVEL_IN_APP", "inside_level">;
using LivesWindowPaymentData = PaymentRecord<"LIVES_WINDOW_IN_APP", "lives_window">;
using MainLocationPaymentData = PaymentRecord<"MAIN_LOCATION_IN_APP", "market">;
using SlotsWindowPaymentData = PaymentRecord<"SLOTS_WINDOW_IN_APP", "roulette">;
using StartLevelPaymentData = PaymentRecord<"START_LEVEL_IN_APP", "start_level">;
using WithImageOfferPaymentData = PaymentRecord<"WITH_IMAGE_OFFER_IN_APP", "withImage_offer">;
// Takes over the constructor of PaymentRecord and adds a value of its own, which is why it is a
// class and not an alias like the others.
struct ActionWindowPaymentData final : PaymentRecord<"ACTION_WINDOW_IN_APP", "sales"> {
    using PaymentRecord::PaymentRecord;
    void Fields(JsonFields& list) override;
    // No constructor takes this, so it is 0 until the maker of the record sets it. That must come
    // before the first GetJson, whose line is kept.
    uint32_t duration_left = 0;
};

}  // namespace services

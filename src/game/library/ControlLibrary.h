#pragma once
#include <optional>

#include "game/library/BaseLibrary.h"
#include "game/shared/Rewards.h"

namespace game::library {

struct LivesControls {
    int max = 0;
    int autoIncrementTime = 0;             // seconds until one more life is there
    std::vector<shared::PriceData> price;  // what a life costs
    FIELDS(max, autoIncrementTime, price)
};

struct ScoreControls {
    int match = 0, goal = 0, noGoal = 0, line = 0, bomb = 0, colorBomb = 0, turn = 0, win = 0, turnForStars = 0;
    int lineAndBomb = 0, lineAndColorBomb = 0, bombAndColorBomb = 0, catBomb = 0, coin = 0;
    FIELDS(match, goal, noGoal, line, bomb, colorBomb, turn, win, turnForStars, lineAndBomb, lineAndColorBomb,
           bombAndColorBomb, catBomb, coin)
};
struct M3Controls {
    ScoreControls score;
    FIELDS(score)
};

struct LevelsControls {
    std::string hackedStarsOnLevels;  // factors for the scores that bring stars in single levels: "12:1.5;40:2"
    float outTurnsCoef = 0;           // how much dearer more turns get each time in a level
    int outOfTurnsFakeTime = 0;       // seconds that are counted down for the player; nothing happens at their end
    FIELDS(hackedStarsOnLevels, outTurnsCoef, outOfTurnsFakeTime)
};

struct MailGiftControl {  // how many unclaimed mails a player may hold
    struct Gift {
        int max = 0;
        FIELDS(max)
    };
    Gift lives, turns;
    FIELDS(lives, turns)
};

struct ClanControls {
    struct Requests {
        int lifeTime = 0;
        FIELDS(lifeTime)
    };
    int maxMembersCount = 0;
    int enterCountDown = 0;  // seconds after joining until help may be asked for
    int messageCharacterLimit = 0;
    int createPrice = 0;   // what founding a clan costs, in hard currency
    int minJoinLevel = 0;  // the last level without clans
    Requests requests, chatRequests;
    FIELDS(maxMembersCount, enterCountDown, messageCharacterLimit, createPrice, minJoinLevel, requests, chatRequests)
};

struct NotificationControls {
    int lineDuration = 0;
    std::vector<int> scheduleRange;
    int cooldown = 0;
    FIELDS(lineDuration, scheduleRange, cooldown)
};

struct MagicTimeBoostCostTurns {  // how many turns each boost tile is worth that is left on the board after a won level
    int bomb = 0, colorBomb = 0, line = 0, coin = 0, catBomb = 0;
    FIELDS(bomb, colorBomb, line, coin, catBomb)
};

struct RateUsControls {
    bool revoteSupported = false;  // whether a player who has rated this version isn't asked again before the next one
    int interval = 0;              // seconds between two windows
    int sessionInterval = 0;       // sessions between two windows
    int showsLimit = 0;            // how often the platform's own window may be shown
    FIELDS(revoteSupported, interval, sessionInterval, showsLimit)
};

struct TutorialControls {
    int timeout = 0;  // seconds until a step can be skipped
    FIELDS(timeout)
};

struct LanguagesControls {
    std::string key, value;  // "en", "English"
    FIELDS(key, value)
};

struct FacebookControls {
    bool setAutoLogAppEventsEnabled = false;
    FIELDS(setAutoLogAppEventsEnabled)
};

struct CameraControls {
    bool enableZoom = false;
    float zoomWheelSensitivity = 0;
    FIELDS(enableZoom, zoomWheelSensitivity)
};

struct PostBox {
    int postboxLvl = 0;        // suggested mails end once the player has sent so many
    int levelForGenerate = 0;  // the level at which suggested mails begin
    FIELDS(postboxLvl, levelForGenerate)
};

struct AdMob {
    std::string adUnitIdRewarded, adUnitIdInterstitial;
    FIELDS(adUnitIdRewarded, adUnitIdInterstitial)
};
struct AppLovin {
    std::string adUnitIdRewarded, adUnitIdInterstitial, adUnitIdBanner;
    FIELDS(adUnitIdRewarded, adUnitIdInterstitial, adUnitIdBanner)
};

// Timers, limits, switches and prices of the whole game. Readers have their own answer to what is 0.
struct ControlClient {
    float beginCameraMovementThreshold = 0;
    std::vector<shared::DropData> levelCompleteDrop, checkDrop;
    std::vector<shared::DropData> initialDrops;  // what a new player begins with
    LivesControls lives;
    M3Controls m3;
    LevelsControls levels;
    MailGiftControl gift;
    ClanControls clan;
    NotificationControls notification;
    int defaultFrameID = 0;  // the frame that every player has
    MagicTimeBoostCostTurns magicTimeBoostCostTurns;
    RateUsControls rateUs;
    TutorialControls tutorial;
    std::vector<LanguagesControls> languages;
    std::string staticUrl;
    int zonesInBuild = 0;  // each game wants the pictures of so many zones at its start, from the first on
    bool bundlesManualDeleteEnabled = false;
    std::vector<std::string> mobileAdsTestDevices;
    int zonesCountForReloading = 0, zonesCountBeforeEnd = 0;
    int lastLevel = 0;               // the last level that is offered
    int bundlesCacheExpiration = 0;  // days after which an unused copy of a bundle is deleted
    bool fbAuthorizeButtonsEnabled = false;
    std::optional<FacebookControls> facebook;
    int kibanaSyncTime = 0;
    float initCameraZoom = 0;
    float pillowScale = 0;       // the size of the level nodes on the map
    float netMarketRevenue = 0;  // the part of a price that the store leaves
    int maxJsonItemCountForSend = 0;
    int userNameWindowRequiredLevelNum = 0;
    bool firstStartFromLevel = false;  // a new player sees the first level before the map
    std::vector<std::string> defaultUserNames;
    bool showTurnsBankAction = false;
    int autoSyncTime = 0;  // seconds
    int webGLAlertCheckTime = 0;
    bool adsEnabled = false;
    bool enableDebugLogger = false;
    bool enableFullscreenButton = false;
    int pingSyncTime = 0;  // seconds
    CameraControls camera;
    int clanDescriptionLimit = 0;
    float maxTimeDelta = 0;
    std::vector<std::string> localeAvailable;
    PostBox postbox;
    std::string testLevel;
    AdMob admob;
    AppLovin applovin;
    int initIAPLimit = 0;
    float initIAPDelay = 0;
    int loadAdFailedCooldown = 0;
    FIELDS(beginCameraMovementThreshold, levelCompleteDrop, checkDrop, initialDrops, lives, m3, levels, gift, clan,
           notification, defaultFrameID, magicTimeBoostCostTurns, rateUs, tutorial, languages, staticUrl, zonesInBuild,
           bundlesManualDeleteEnabled, mobileAdsTestDevices, zonesCountForReloading, zonesCountBeforeEnd, lastLevel,
           bundlesCacheExpiration, fbAuthorizeButtonsEnabled, facebook, kibanaSyncTime, initCameraZoom, pillowScale,
           netMarketRevenue, maxJsonItemCountForSend, userNameWindowRequiredLevelNum, firstStartFromLevel,
           defaultUserNames, showTurnsBankAction, autoSyncTime, webGLAlertCheckTime, adsEnabled, enableDebugLogger,
           enableFullscreenButton, pingSyncTime, camera, clanDescriptionLimit, maxTimeDelta, localeAvailable, postbox,
           testLevel, admob, applovin, initIAPLimit, initIAPDelay, loadAdFailedCooldown)
};

struct ControlLibData {
    struct Locale {
        std::vector<std::string> available;
        FIELDS(available)
    };
    ControlClient client;
    Locale locale;
    FIELDS(client, locale)
};

class ControlLibrary final : public BaseSingleDataLibrary<ControlLibrary, ControlLibData> {
public:
    using BaseSingleDataLibrary::BaseSingleDataLibrary;

    std::shared_ptr<const ControlClient> Client() const {
        return Data() ? std::shared_ptr<const ControlClient>(Data(), &Data()->client) : nullptr;
    }
    bool IsValid(const ControlLibData& data) const override;  // refuses what the game would divide by, if that is 0
};

}  // namespace game::library

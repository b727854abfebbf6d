#pragma once
#include <array>

#include "base/Life.h"
#include "core/process/Process.h"
#include "core/storage/Storage.h"
#include "game/player/DeviceClock.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/settings/SettingsController.h"
#include "game/shared/LevelResult.h"

namespace game::library {
struct BankLibItem;
struct LevelLibItem;
}  // namespace game::library

namespace game::player {

struct BillingData;
struct BillingItem;
struct PlayerData;

class ABTestController;
class BoostsController;
class ChestsController;
class DailyController;
class DropController;
class LevelController;
class LiveController;
class MoneyController;
class NeedsController;
class PriceController;
class StatuesController;
class TutorialController;

// The root of all that the player has: the document, the settings of this device, and a controller for each area. It
// lives in this order: the init process reads both from the storage; the finalisation process makes the controllers,
// gives a new player what it begins with, and settles a level during which the program ended; from then on what has
// changed in a frame is stored at its end. The finalisation runs again when the server's copy takes the document's
// place.
class Player final : public shared::PlayerFacts {
public:
    static constexpr const char* PLAYER_DATA_FIELD = "PlayerData";
    static constexpr const char* PLAYER_SETTINGS_FIELD = "PlayerSettings";
    static constexpr const char* SETTINGS_COPY_FIELD = "PlayerSettingsCopy";
    static constexpr const char* PLAYER_OLD_DATA_FIELD = "local_0";  // the document of the old mobile game
    static constexpr std::array UNREADABLE_DATA_FIELDS{"PlayerDataUnreadable", "PlayerDataUnreadable2",
                                                       "PlayerDataUnreadable3", "PlayerDataUnreadable4",
                                                       "PlayerDataUnreadable5"};
    static constexpr const char* GUEST_FIELD = "Guest";
    static constexpr const char* HACKED_LIBVER_PLAYER_PREFS_KEY = "hackedLibver";

    static Player* Instance() { return InstanceOf<Player>::Current(); }
    // Further areas are set up, saved, reloaded and ended like its own, which come before them.
    explicit Player(core::IStorage& storage, std::function<Areas()> makeFurtherAreas = {});
    ~Player() override;

    Life life;

    std::shared_ptr<core::Process> CreateInitProcess();          // reads the document and the settings; needs no tables
    std::shared_ptr<core::Process> CreateFinalizationProcess();  // makes the controllers; needs the tables
    void Dispose();                                              // ends the areas, and stores what is pending
    bool IsSetUp() const { return _isSetUp; }                    // whether the finalisation has run
    // Whether this run has made the player: there was none on the device.
    bool IsPlayerCreated() const { return _isCreated; }

    SettingsController& Settings() { return _settings; }
    const shared::ServerClock& Clock() const { return _serverClock ? *_serverClock : _deviceClock; }
    const shared::ServerClock& OwnClock() const { return _deviceClock; }
    // From now on this is the player's clock; null: the device's.
    void SetServerClock(const shared::ServerClock* clock) { _serverClock = clock; }

    // They exist from the finalisation on.
    LiveController* Lives() const { return _lives; }
    LevelController* Levels() const { return _levels; }
    NeedsController* Needs() const { return _needs; }
    MoneyController* Money() const { return _money; }
    PriceController* Price() const { return _price; }
    DropController* Drop() const { return _drop; }
    BoostsController* Boosts() const { return _boosts; }
    StatuesController* Statues() const { return _statues; }
    ABTestController* ABTest() const { return _abTest; }
    TutorialController* Tutorial() const { return _tutorial; }
    DailyController* Daily() const { return _daily; }
    ChestsController* Chests() const { return _chests; }

    // The same object for the player's whole life. Whoever changes it calls SaveData; controllers tell of their
    // changes.
    PlayerData& GetData() { return *_data; }
    // Puts another document, such as the server's copy, in place of this one.
    void SetData(const PlayerData& data, bool needFlushCache);
    void SaveData();               // the document has changed: store it, tell the server
    bool SavePlayerDataToLocal();  // stores the document now; false: it isn't on the disk
    // Whether the document found room the last time.
    bool IsStored() const { return _isStored; }
    std::string PlayerId() const;
    void GenerateHash();  // from now on the server takes this device for another one
    // Whose game this device plays from its next start on: that of an account in the social network, or, with an empty
    // id, the guest's, who has none. His game stays on the device while others play there, and needs no server to come
    // back. Others begin with a copy of it; the server may know a game of theirs. False: the disk is full, and
    // everything stays as it was.
    bool ChangeHands(const std::string& socialId);
    // Purchases of this account alone, without those that came with the guest's game.
    BillingData BillingOfAccount() const;
    // This account's game hands over nothing that the guest has got: the store may tell of it once more.
    void LeaveGuestHisPurchases();

    uint64_t ChangeCount() const { return _changeCount; }  // how often the document has changed in this run

    bool CanStartLevel() const;
    bool IsPlayingLevel() const;
    void StartLevel(const library::LevelLibItem& level);
    void TakeBackStart();  // undoes the start of a level that couldn't be loaded
    void AbortLevel();     // ends the level, which counts as lost
    void FinishLevel(const shared::LevelResult& result);
    bool TestStartBoostExperienced(int boostId) const;
    void SetStartBoostExperienced(int boostId);
    int LastEnabledPlayerLevel() const;
    void SetLastEnabledPlayerLevel(int level);
    void SyncControllersFakeDatas();  // lets the screen show what the player really has
    void OnTransactionsDone();        // the same, once neither rewards nor costs fly any more

    // What rooms below ask: from the document, so also before there is any controller.
    bool CheckTargeting(const std::vector<shared::ResponseTargeting>& targeting) const override;
    int CurrentLevelOrder() const override;
    int RawCurrentLevelOrder() const override;

    // Which tables the player has: the main ones, those of a test, or any that a developer has forced on this device.
    enum class LibraryMode { Undefined = 0, Main = 1, Ab = 2, Hack = 3 };
    static inline Event<> LibraryModeChangedEvent;
    LibraryMode GetCurrentLibraryMode() const;
    std::string GetCurrentLibver() const;
    void SetLibraryMode(LibraryMode mode, const std::string& libver = {}, int abId = 0,
                        const std::string& abTrack = {});
    void SetMainLibraryMode();
    void SetAbLibraryMode(int abId, const std::string& abLibver, const std::string& abTrack);
    void SetHackLibraryMode(const std::string& hackLibver);

    void AddBilling(const BillingItem& item);  // books a purchase, once however often it is told
    bool IsPayer() const;

    // Offers that are shown so many times in a range of levels.
    bool CheckAndUpdateLevelShowRange(const library::BankLibItem& bankLibItem);  // false: not at this level
    void CheckAndAddNewLevelRangeDataForOldOffer(const library::BankLibItem& bankLibItem);
    int GetLevelShowRangeItemLimitShows(int bankId) const;
    void AddShowToLevelShowRangeItem(int bankId);

    const std::string& FirebaseToken() const;
    void SetFirebaseToken(const std::string& token);
    const std::string& AfAdset() const;
    const std::string& AfCampaign() const;
    const std::string& AfAttribution() const;
    void SetAfConversionData(const std::string& adset, const std::string& campaign, const std::string& attribution);
    bool IDFARequested() const;
    std::string AdvertisingId;  // the advertisers' id of this device

    // For developers.
    // Makes this the number of won levels, each with so many stars; 0 stars: 1 to 3 by chance.
    void SetLevel(uint32_t order, int stars);
    void AddTimeHack(int value);  // moves the player's clock on by so many seconds

private:
    void ReadSettings();
    void ProcessSaveSettings();
    void CountSession();
    void ReadLocalData();
    bool ExchangeUnreadable();
    bool KeepUnreadable();
    void RegisterNewPlayer();
    bool KeepGuest();
    void ReturnToGuest();
    void EndReturn();

    template <class T>
    void Change(T& field, const T& value) {
        field = value;
        SaveData();
    }
    void OnLibraryModeChosen(bool documentChanged);

    template <class Area>
    void AddArea(Area*& area);
    void MakeAreas();
    void SetupControllers();
    void ValidateData();
    void AttachListeners();
    void TryFixMoneyData();
    void TryAbortLastPlayingLevel();
    void LateUpdate();
    void OnPause(bool paused);
    void StoreWhatIsPending();

    InstanceOf<Player> _instance{this};
    core::IStorage& _storage;
    std::function<Areas()> _makeFurtherAreas;
    const std::unique_ptr<PlayerData> _data;
    PlayerGameSettings _settingsData;
    SettingsController _settings{_settingsData};
    DeviceClock _deviceClock;
    const shared::ServerClock* _serverClock = nullptr;
    bool _needFlushSave = false, _isStored = true, _areSettingsStored = true, _isCreated = false, _isSetUp = false;
    bool _isReturning = false;  // the kept game is played, but another player's document still stands in its place
    std::string _unreadable;    // still stands in the document's place, and has to be kept before that is stored
    const char* _placeOfUnreadable = nullptr;
    std::optional<int64_t> _pausedAt;
    std::optional<int> _lastPlayed;  // when the game was before this run changed it, here or at another device
    uint64_t _changeCount = 0;

    Areas _areas;  // all areas, in the order in which they are set up
    LiveController* _lives = nullptr;
    LevelController* _levels = nullptr;
    NeedsController* _needs = nullptr;
    MoneyController* _money = nullptr;
    PriceController* _price = nullptr;
    DropController* _drop = nullptr;
    BoostsController* _boosts = nullptr;
    StatuesController* _statues = nullptr;
    ABTestController* _abTest = nullptr;
    TutorialController* _tutorial = nullptr;
    DailyController* _daily = nullptr;
    ChestsController* _chests = nullptr;

    Subscription _settingsChanged;
    Subscriptions _listeners;
};

}  // namespace game::player

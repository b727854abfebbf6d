#include "game/player/Player.h"

#include <random>

#include "base/Log.h"
#include "base/Secrets.h"
#include "core/Juggler.h"
#include "core/log/Debug.h"
#include "core/process/CompositeProcess.h"
#include "core/util/TimeUtil.h"
#include "engine/Random.h"
#include "engine/device/Machine.h"
#include "engine/device/Settings.h"
#include "game/library/ControlLibrary.h"
#include "game/player/Targeting.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/ABTestController.h"
#include "game/player/progress/ChestsController.h"
#include "game/player/progress/DailyController.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "game/player/progress/TutorialController.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/resources/NeedsController.h"
#include "game/player/resources/PriceController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::player {

Player::Player(core::IStorage& storage, std::function<Areas()> makeFurtherAreas)
    : _storage(storage),
      _makeFurtherAreas(std::move(makeFurtherAreas)),
      _data(std::make_unique<PlayerData>()),
      _deviceClock(_data->timeHack) {}
Player::~Player() { Dispose(); }

std::shared_ptr<core::Process> Player::CreateInitProcess() {
    auto process = std::make_shared<core::SerialProcess>();
    process->AddSyncAction([this] { ReadSettings(); }).SetWeight(50);
    process->AddSyncAction([this] { ReadLocalData(); }).SetWeight(95);
    return process;
}

static void HideLogins(const PlayerGameSettings& settings) {
    for (const std::string* login : {&settings.sid, &settings.pid}) logs::Hide(*login);
}

static std::optional<PlayerGameSettings> LoadSettings(core::IStorage& storage, const char* field) {
    const std::string stored = storage.Load(field).Data.value_or("");
    try {
        if (!stored.empty()) return FromJson<PlayerGameSettings>(stored);
    } catch (const JsonError&) {
        core::Debug::LogError("PlayerController -> ReadSettings: can't parse player settings!");
    }
    return {};
}

void Player::ReadSettings() {
    auto stored = LoadSettings(_storage, PLAYER_SETTINGS_FIELD);
    if (!stored) stored = LoadSettings(_storage, SETTINGS_COPY_FIELD);
    _settingsData = stored.value_or(PlayerGameSettings());
    HideLogins(_settingsData);
    _settingsChanged = _settings.OnChanged.Add([this] { ProcessSaveSettings(); });
}

void Player::ProcessSaveSettings() {
    HideLogins(_settingsData);
    _areSettingsStored = _storage.Save(PLAYER_SETTINGS_FIELD, _settingsData);
    if (_areSettingsStored) _storage.Save(SETTINGS_COPY_FIELD, _settingsData);  // the account would be lost with them
}

// Stored at once: nothing else may change until the next start. The server needn't hear of it.
void Player::CountSession() {
    _data->sessionId = Within32Bits(int64_t{_data->sessionId} + 1);
    SavePlayerDataToLocal();
}

static std::optional<PlayerData> LoadDocument(core::IStorage& storage, const char* field,
                                              const std::string& user = {}) {
    const std::string stored = storage.LoadSecure(field, user).Data.value_or("");
    try {
        if (!stored.empty()) return FromJson<PlayerData>(stored);
    } catch (const JsonError&) {
        core::Debug::LogError("PlayerController -> ReadLocalData: can't parse player data!");
    }
    return {};
}

void Player::ReadLocalData() {
    DEBUG_LOG("<color=black>Player.ReadLocalData</color>");
    if (_settingsData.returnsToGuest) ReturnToGuest();
    if (_isReturning) return CountSession();  // there was no room for it
    if (auto stored = LoadDocument(_storage, PLAYER_DATA_FIELD))
        *_data = std::move(*stored);
    else if (!ExchangeUnreadable())
        return RegisterNewPlayer();
    CountSession();
    if (_settings.Hash().empty()) GenerateHash();  // the settings were lost
}

// What can't be read is kept: perhaps a build with another key has written it. The newest that this build can read is
// the player's again, and what was begun meanwhile is kept in its turn. Each account has its own. Each key needs one
// place, however often a start is cut short: all documents begin alike, and so does what one key makes of them.
bool Player::ExchangeUnreadable() {
    _unreadable = _storage.Load(PLAYER_DATA_FIELD).Data.value_or("");
    if (!_unreadable.empty())
        core::Debug::LogError("The player's document can't be read: it is damaged, or of a build with another key");
    const char *free = nullptr, *own = nullptr;
    for (const char* field : UNREADABLE_DATA_FIELDS) {
        const std::string text = _storage.Load(field, _settingsData.sid).Data.value_or("");
        auto kept = LoadDocument(_storage, field, _settingsData.sid);
        if (kept && kept->stamp > _data->stamp) {
            *_data = std::move(*kept);
            std::swap(own, field);  // an older one gives up its place
        }
        const bool isOfSameKey = text.substr(0, 21) == _unreadable.substr(0, 21);  // the first block
        if (!free && (kept || text.empty() || isOfSameKey)) free = field;
    }
    _placeOfUnreadable = free ? free : own ? own : UNREADABLE_DATA_FIELDS.back();
    KeepUnreadable();
    if (!own) return false;
    _settings.SetDirty(true);
    GenerateHash();  // the server may have the other game: the player chooses
    return true;
}

bool Player::KeepUnreadable() {
    if (!_unreadable.empty() && _storage.Save(_placeOfUnreadable, _unreadable, _settingsData.sid)) _unreadable.clear();
    return _unreadable.empty();
}

void Player::RegisterNewPlayer() {
    DEBUG_LOG("<color=black>Player.RegisterNewPlayer</color>");
    *_data = {};
    _isCreated = _data->lacksInitialDrops = true;
    _settings.SetDirty(true);
    GenerateHash();
    SaveData();
}

static std::string NewHash() {
    std::string hash =
        fmt::format("{}-{}-{}", engine::machine::Name(), core::TimeUtil::GetTimestamp(), std::random_device()());
    DEBUG_LOG("<color=black>Player.GenerateHash ({})</color>", hash);
    return hash;
}

void Player::GenerateHash() { _settings.SetHash(NewHash()); }

// ---- Whose game it is

namespace {

// In one text: each is a file, and two of them could be from different moments.
struct Guest {
    PlayerData data;
    std::string hash;
    bool isDirty = true;
    uint32_t id = 0;
    FIELDS(data, hash, isDirty, id)
};

std::optional<Guest> ReadGuest(core::IStorage& storage) {
    const std::string stored = storage.LoadSecure(Player::GUEST_FIELD).Data.value_or("");
    try {
        if (!stored.empty()) return FromJson<Guest>(stored);
    } catch (const JsonError& damage) {
        core::Debug::LogError("The guest's game can't be read: {}", damage.what());
    }
    return {};
}

}  // namespace

// The settings are written once, so a kill leaves all as it was or all as it will be. This game still writes its
// document while it ends: the next start replaces it. Until then another change of hands must not take that document
// for the guest's.
bool Player::ChangeHands(const std::string& socialId) {
    if (_settingsData.sid == socialId) return true;
    if (_isReturning) SavePlayerDataToLocal();  // there may be room by now, which ends the return
    if (_isReturning) return false;
    const PlayerGameSettings before = _settingsData;
    const bool isGuest = _settingsData.sid.empty() && !_settingsData.returnsToGuest;
    if (isGuest && _settings.HasChangedHands())
        _storage.Remove(GUEST_FIELD);  // an older one must not come back in place of one that only the server has
    else if (isGuest && !KeepGuest())
        return false;
    _settingsData.hash = NewHash();  // the server's copy is another device's
    _settingsData.hasChangedHands = true;
    _settingsData.isDirty = !socialId.empty();  // whoever comes with an account chooses, if that has a game
    _settingsData.id = 0;
    _settingsData.returnsToGuest = !isGuest;
    _settingsData.sid = socialId;
    ProcessSaveSettings();
    if (!_areSettingsStored) {
        _settingsData = before;
        return false;
    }
    _settings.OnSocialIdChanged();
    return true;
}

BillingData Player::BillingOfAccount() const {
    BillingData own;
    if (auto guest = ReadGuest(_storage))
        for (const BillingItem& item : _data->billing.items)
            if (guest->data.billing.AddItem(item)) own.AddItem(item);
    return own;
}

bool Player::KeepGuest() {
    return _storage.SaveSecure(GUEST_FIELD, Guest{*_data, _settings.Hash(), _settings.IsDirty(), _settings.Id()});
}

// This game hands over nothing that the other one has had: the store may tell of it once more.
static void LeavePurchases(const PlayerData& other, PlayerData& data) {
    auto& known = data.handedOverPurchases;
    for (const std::string& transaction : other.handedOverPurchases)
        if (std::ranges::count(known, transaction) == 0) known.push_back(transaction);
}

void Player::LeaveGuestHisPurchases() {
    if (const auto guest = ReadGuest(_storage)) LeavePurchases(guest->data, *_data);
}

// Where no guest was kept, by an earlier version, the server's copy takes the document's place.
void Player::ReturnToGuest() {
    const auto guest = ReadGuest(_storage);
    if (!guest) {
        _settingsData.returnsToGuest = false;
        return ProcessSaveSettings();
    }
    *_data = guest->data;
    if (const auto account = LoadDocument(_storage, PLAYER_DATA_FIELD)) LeavePurchases(*account, *_data);
    if (_settingsData.sid.empty()) {
        _settingsData.hash = guest->hash;
        _settingsData.isDirty = guest->isDirty;
        _settingsData.id = guest->id;
        _settingsData.hasChangedHands = false;
    }
    _isReturning = true;
    SavePlayerDataToLocal();
}

// A kill before this only lets the next start return once more, to what has been played by then: until the settings are
// stored, the kept game is stored, too.
void Player::EndReturn() {
    _settingsData.returnsToGuest = false;
    ProcessSaveSettings();
    _isReturning = _settingsData.returnsToGuest = !_areSettingsStored;
    if (!_isReturning && _settingsData.sid.empty()) _storage.Remove(GUEST_FIELD);
}

std::shared_ptr<core::Process> Player::CreateFinalizationProcess() {
    auto process = std::make_shared<core::SerialProcess>();
    for (auto step : {&Player::SetupControllers, &Player::ValidateData, &Player::AttachListeners,
                      &Player::TryFixMoneyData, &Player::TryAbortLastPlayingLevel})
        process->AddSyncAction([this, step] { (this->*step)(); });
    return process;
}

template <class Area>
void Player::AddArea(Area*& area) {
    auto made = std::make_unique<Area>();
    area = made.get();
    _areas.push_back(std::move(made));
}

// Each after those that it asks in its Init.
void Player::MakeAreas() {
    AddArea(_levels);
    AddArea(_needs);
    AddArea(_money);
    AddArea(_lives);
    AddArea(_price);
    AddArea(_boosts);
    AddArea(_statues);
    AddArea(_tutorial);
    AddArea(_abTest);
    AddArea(_daily);
    AddArea(_chests);
    AddArea(_drop);
    if (_makeFurtherAreas) std::ranges::move(_makeFurtherAreas(), std::back_inserter(_areas));
}

void Player::SetupControllers() {
    DEBUG_LOG("Player loaded id: {}", PlayerId());
    if (_areas.empty()) MakeAreas();
    for (auto& area : _areas) {
        if (_isSetUp) area->Clear();
        area->ReloadData(*_data);
        area->Init();
    }
    _isSetUp = true;
}

void Player::ValidateData() {
    if (!std::exchange(_data->lacksInitialDrops, false)) return;
    DEBUG_LOG("<color=black>Player.FillPlayerWithDefaultData</color>");
    // One by one: a kind that this version doesn't know yet must not keep new players out.
    for (auto& reward : library::ControlLibrary::Instance()->Client()->initialDrops) {
        try {
            _drop->ApplyInstantDrop(Drops(std::vector{reward}));
        } catch (const std::invalid_argument& unknown) {
            logs::Error("initialDrops: {}", unknown.what());
        }
    }
    SaveData();
}

void Player::AttachListeners() {
    if (!_listeners.empty()) return;
    _listeners += core::Juggler::AddLateUpdateHandler([this] { LateUpdate(); });
    _listeners += core::Juggler::AddPauseHandler([this](bool paused) { OnPause(paused); });
    for (auto& area : _areas) _listeners += area->OnInternalDataChanged.Add([this] { SaveData(); });
}

void Player::Dispose() {
    if (_listeners.empty()) return;
    for (auto area = _areas.rbegin(); area != _areas.rend(); ++area) (*area)->Dispose();
    _listeners.clear();
    StoreWhatIsPending();
}

void Player::TryFixMoneyData() { _money->TryFixData(); }

// One that was won is counted by whoever gives what it brings. The next life's time has run since the game was closed,
// but never since before the last one came: a device's clock may be behind.
void Player::TryAbortLastPlayingLevel() {
    if (!_levels->IsPlayingLevel() || _data->levels.keptWin.levelId != 0) return;
    int& since = _data->lives.lastAutoIncrementStamp;
    const int earliest = std::max(since, _lastPlayed.value_or(_data->stamp));
    AbortLevel();
    since = std::min(since, earliest);
}

void Player::SetData(const PlayerData& data, bool needFlushCache) {
    *_data = data;
    _lastPlayed = data.stamp;
    _needFlushSave |= needFlushCache;
}

void Player::SaveData() {
    // Each change is later than what the server has got, also while the clock is behind.
    const int now = Within32Bits(core::TimeUtil::GetTimestamp()), last = _data->stamp;
    if (!_lastPlayed) _lastPlayed = last;
    _data->stamp = now < last ? Within32Bits(int64_t{last} + 1) : now;
    _settings.SetDirty(true);
    _needFlushSave = true;
    ++_changeCount;
}

void Player::LateUpdate() {
    if (_needFlushSave) SavePlayerDataToLocal();
}

bool Player::SavePlayerDataToLocal() {
    _needFlushSave = false;
    if (!_isReturning && !_areSettingsStored) ProcessSaveSettings();  // first: they say that the server lacks it
    const bool isGuestBack = _isReturning && _settingsData.sid.empty();
    _isStored = KeepUnreadable() && (!isGuestBack || KeepGuest()) && _storage.SaveSecure(PLAYER_DATA_FIELD, *_data);
    // What stays on a full disk is older, and must not pass for this one at the next start; nor does it become newer by
    // being loaded.
    if (!_isStored && _changeCount > 0) _data->stamp = Within32Bits(int64_t{_data->stamp} + 1);
    if (_isStored && _isReturning)
        EndReturn();
    else if (_isStored && !_areSettingsStored)
        ProcessSaveSettings();
    return _isStored;
}

// A full disk isn't tried in each frame: it may have room again with the next change, or when the player leaves.
void Player::StoreWhatIsPending() {
    if (_needFlushSave || !_isStored || !_areSettingsStored) SavePlayerDataToLocal();
}

void Player::OnPause(bool paused) {
    constexpr int64_t NewSessionAfter = 300;  // seconds away
    const int64_t now = core::TimeUtil::GetTimestamp();
    if (paused) {
        _pausedAt = now;
        StoreWhatIsPending();
    } else if (const auto left = std::exchange(_pausedAt, {}); left && now - *left >= NewSessionAfter) {
        CountSession();
        services::GameAnalyticsController::LogEvent(services::SessionsData("return"));
    }
}

std::string Player::PlayerId() const { return _settingsData.sid.empty() ? _settingsData.pid : _settingsData.sid; }

bool Player::CanStartLevel() const { return _lives && (_lives->IsInfinite() || _lives->Count() > 0); }

bool Player::IsPlayingLevel() const { return IsSetUp() && _levels->IsPlayingLevel(); }

void Player::StartLevel(const library::LevelLibItem& level) {
    _levels->SetPlayingLevel(level);
    _lives->ReserveLife();
}

void Player::TakeBackStart() {
    _data->levels.isPlayingLevel = _data->lives.hasReservedLife = false;
    SaveData();
}

void Player::AbortLevel() { FinishLevel({.isVictory = false}); }

void Player::FinishLevel(const shared::LevelResult& result) {
    _lives->UnreserveLife(result.isVictory || !_lives->HasReservedLife());
    _levels->FinishLevel(result);
}

bool Player::TestStartBoostExperienced(int boostId) const {
    return std::ranges::count(_data->experiencedStartBoostIds, boostId) > 0;
}

void Player::SetStartBoostExperienced(int boostId) {
    if (TestStartBoostExperienced(boostId)) return;
    _data->experiencedStartBoostIds.push_back(boostId);
    SaveData();
}

void Player::SyncControllersFakeDatas() { _money->SyncDatas(); }

void Player::OnTransactionsDone() {
    if (!_price->IsFlying() && !_drop->IsFlying()) SyncControllersFakeDatas();
}

bool Player::CheckTargeting(const std::vector<shared::ResponseTargeting>& targeting) const {
    return player::CheckTargeting(targeting, *_data, _settings.Locale());
}

int Player::CurrentLevelOrder() const {
    auto control = library::ControlLibrary::Instance()->Client();
    return control ? std::min(RawCurrentLevelOrder(), control->lastLevel) : RawCurrentLevelOrder();
}

int Player::RawCurrentLevelOrder() const { return Within32Bits(_data->levels.currentLevelOrder); }
int Player::LastEnabledPlayerLevel() const { return _data->lastEnabledLevelOnLib; }
void Player::SetLastEnabledPlayerLevel(int level) { Change(_data->lastEnabledLevelOnLib, level); }

Player::LibraryMode Player::GetCurrentLibraryMode() const {
    if (engine::Settings::Instance()->Has(HACKED_LIBVER_PLAYER_PREFS_KEY)) return LibraryMode::Hack;
    return _data->abTestData.id != 0 ? LibraryMode::Ab : LibraryMode::Main;
}

std::string Player::GetCurrentLibver() const {
    switch (GetCurrentLibraryMode()) {
        case LibraryMode::Main: return "";
        case LibraryMode::Ab: return _data->abTestData.libver;
        case LibraryMode::Hack: return engine::Settings::Instance()->Get(HACKED_LIBVER_PLAYER_PREFS_KEY);
        case LibraryMode::Undefined: break;
    }
    return "undef";
}

void Player::SetLibraryMode(LibraryMode mode, const std::string& libver, int abId, const std::string& abTrack) {
    switch (mode) {
        case LibraryMode::Main: return SetMainLibraryMode();
        case LibraryMode::Ab: return SetAbLibraryMode(abId, libver, abTrack);
        case LibraryMode::Hack: return SetHackLibraryMode(libver);
        case LibraryMode::Undefined: break;
    }
    throw std::invalid_argument("invalid library mode");
}

void Player::SetMainLibraryMode() {
    engine::Settings::Instance()->Delete(HACKED_LIBVER_PLAYER_PREFS_KEY);
    OnLibraryModeChosen(_data->abTestData.SetMainMode());
}

void Player::SetAbLibraryMode(int abId, const std::string& abLibver, const std::string& abTrack) {
    engine::Settings::Instance()->Delete(HACKED_LIBVER_PLAYER_PREFS_KEY);
    OnLibraryModeChosen(_data->abTestData.SetAbMode(abId, abLibver, abTrack));
}

void Player::SetHackLibraryMode(const std::string& hackLibver) {
    engine::Settings::Instance()->Set(HACKED_LIBVER_PLAYER_PREFS_KEY, hackLibver);
    OnLibraryModeChosen(_data->abTestData.SetMainMode());
}

void Player::OnLibraryModeChosen(bool documentChanged) {
    if (documentChanged) SaveData();
    LibraryModeChangedEvent();
}

void Player::AddBilling(const BillingItem& item) {
    if (_data->billing.AddItem(item)) SaveData();
}

bool Player::IsPayer() const { return !_data->billing.items.empty(); }

bool Player::CheckAndUpdateLevelShowRange(const library::BankLibItem& bankLibItem) {
    return player::CheckAndUpdateLevelShowRange(bankLibItem, *_data);
}

void Player::CheckAndAddNewLevelRangeDataForOldOffer(const library::BankLibItem& bankLibItem) {
    player::CheckAndAddNewLevelRangeDataForOldOffer(bankLibItem, *_data);
}

int Player::GetLevelShowRangeItemLimitShows(int bankId) const {
    return _data->LevelRangeShowsData.GetBankShows(bankId);
}

void Player::AddShowToLevelShowRangeItem(int bankId) {
    _data->LevelRangeShowsData.UpdateRangeShowItemShowCount(bankId);
    SaveData();
}

const std::string& Player::FirebaseToken() const { return _data->firebaseNotificationToken; }
void Player::SetFirebaseToken(const std::string& token) { Change(_data->firebaseNotificationToken, token); }
const std::string& Player::AfAdset() const { return _data->afAdset; }
const std::string& Player::AfCampaign() const { return _data->afCampaign; }
const std::string& Player::AfAttribution() const { return _data->afAttribution; }
bool Player::IDFARequested() const { return _data->idfaRequested; }

void Player::SetAfConversionData(const std::string& adset, const std::string& campaign,
                                 const std::string& attribution) {
    DEBUG_LOG("SetAfConversionData adset={} campaign={} attribution={}", adset, campaign, attribution);
    _data->afAdset = adset;
    _data->afCampaign = campaign;
    _data->afAttribution = attribution;
    SaveData();
}

void Player::SetLevel(uint32_t order, int stars) {
    const auto each = static_cast<uint32_t>(stars < 1 ? 1 + engine::random::Below(3) : stars);
    _data->levels.isPlayingLevel = false;
    _data->levels.stars.assign(order, each);
    _data->levels.totalStars = order * each;
    _data->levels.currentLevelOrder = order + 1;
    SaveData();
    if (_isSetUp) _levels->OnCurrentLevelChanged();
}

void Player::AddTimeHack(int value) { Change(_data->timeHack, Within32Bits(int64_t{_data->timeHack} + value)); }

}  // namespace game::player

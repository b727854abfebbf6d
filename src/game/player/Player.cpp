#include "game/player/Player.h"

#include "core/Juggler.h"
#include "core/log/Debug.h"
#include "core/process/CompositeProcess.h"
#include "core/util/TimeUtil.h"
#include "engine/device/Machine.h"
#include "game/library/ControlLibrary.h"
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

namespace game::player {

Player::Player(core::IStorage& storage) : _storage(storage) {}
Player::~Player() { Dispose(); }

std::shared_ptr<core::Process> Player::CreateInitProcess() {
    auto process = std::make_shared<core::SerialProcess>();
    process->AddSyncAction([this] { ReadSettings(); }).SetWeight(50);
    process->AddSyncAction([this] { ReadLocalData(); }).SetWeight(95);
    return process;
}

void Player::ReadSettings() {
    const std::string stored = _storage.Load(PLAYER_SETTINGS_FIELD).Data.value_or("");
    _settingsData = {};
    try {
        if (!stored.empty()) _settingsData = FromJson<PlayerGameSettings>(stored);
    } catch (const JsonError&) {
        core::Debug::LogError("PlayerController -> ReadSettings: can't parse player settings!");
    }
    _settingsChanged = _settings.OnChanged.Add([this] { ProcessSaveSettings(); });
}

void Player::ProcessSaveSettings() { _storage.Save(PLAYER_SETTINGS_FIELD, ToJson(_settingsData)); }

void Player::ReadLocalData() {
    DEBUG_LOG("<color=black>Player.ReadLocalData</color>");
    const std::string stored = _storage.LoadSecure(PLAYER_DATA_FIELD).Data.value_or("");
    try {
        if (stored.empty()) return RegisterNewPlayer();
        _data = FromJson<PlayerData>(stored);
    } catch (const JsonError&) {
        core::Debug::LogError("PlayerController -> ReadLocalData: can't parse player data!");
        return RegisterNewPlayer();
    }
    ++_data.sessionId;
    if (_settings.Hash().empty()) GenerateHash();  // the settings were lost
}

// The new document is stored only with its first rewards: one without them would never get them.
void Player::RegisterNewPlayer() {
    DEBUG_LOG("<color=black>Player.RegisterNewPlayer</color>");
    // What can't be read is kept for those who may help; the new document takes its place.
    if (const std::string unreadable = _storage.Load(PLAYER_DATA_FIELD).Data.value_or(""); !unreadable.empty())
        _storage.Save(UNREADABLE_DATA_FIELD, unreadable);
    _data = {};
    _isCreated = _needsInitialDrops = true;
    _settings.SetDirty(true);
    GenerateHash();
    SaveData();
}

void Player::GenerateHash() {
    _settings.SetHash(fmt::format("{}-{}", engine::machine::Name(), core::TimeUtil::GetTimestamp()));
    DEBUG_LOG("<color=black>Player.GenerateHash ({})</color>", _settings.Hash());
}

std::shared_ptr<core::Process> Player::CreateFinalizationProcess() {
    auto process = std::make_shared<core::SerialProcess>();
    for (auto step : {&Player::SetupControllers, &Player::ValidateData, &Player::AttachListeners,
                      &Player::TryAbortLastPlayingLevel})
        process->AddSyncAction([this, step] { (this->*step)(); });
    return process;
}

template <class Controller>
void Player::Setup(std::unique_ptr<Controller>& controller) {
    if (controller)
        controller->Clear();
    else
        controller = std::make_unique<Controller>();
    controller->ReloadData(_data);
    controller->Init();
}

// Each after those that it asks in its Init.
void Player::SetupControllers() {
    DEBUG_LOG("Player loaded id: {}", PlayerId());
    Setup(_levels);
    Setup(_needs);
    Setup(_money);
    Setup(_lives);
    Setup(_price);
    Setup(_boosts);
    Setup(_statues);
    Setup(_tutorial);
    Setup(_abTest);
    Setup(_daily);
    Setup(_chests);
    Setup(_drop);
}

void Player::ValidateData() {
    if (!std::exchange(_needsInitialDrops, false)) return;
    DEBUG_LOG("<color=black>Player.FillPlayerWithDefaultData</color>");
    _drop->ApplyInstantDrop(Drops(library::ControlLibrary::Instance()->Client()->initialDrops));
    SaveData();
}

void Player::AttachListeners() {
    if (!_listeners.empty()) return;
    _listeners += core::Juggler::AddLateUpdateHandler([this] { LateUpdate(); });
    for (PlayerSubcontroller* controller : std::initializer_list<PlayerSubcontroller*>{
             _lives.get(), _levels.get(), _needs.get(), _price.get(), _money.get(), _boosts.get(), _statues.get(),
             _tutorial.get(), _abTest.get(), _daily.get(), _chests.get()})
        _listeners += controller->OnInternalDataChanged.Add([this] { SaveData(); });
}

void Player::DetachListeners() {
    if (_listeners.empty()) return;
    _listeners.clear();
    LateUpdate();
}

void Player::Dispose() { DetachListeners(); }

void Player::TryAbortLastPlayingLevel() {
    if (_levels->IsPlayingLevel()) AbortLevel();
}

void Player::SetData(const PlayerData& data, bool needFlushCache) {
    _data = data;
    _needFlushSave |= needFlushCache;
}

void Player::SaveData() {
    _data.stamp = static_cast<int>(core::TimeUtil::GetTimestamp());
    _settings.SetDirty(true);
    _needFlushSave = true;
}

void Player::LateUpdate() {
    if (std::exchange(_needFlushSave, false)) SavePlayerDataToLocal();
}

void Player::SavePlayerDataToLocal() { _storage.SaveSecure(PLAYER_DATA_FIELD, ToJson(_data)); }

std::string Player::PlayerId() const { return _settingsData.sid.empty() ? _settingsData.pid : _settingsData.sid; }

bool Player::CanStartLevel() const { return _lives && (_lives->IsInfinite() || _lives->Count() > 0); }

void Player::StartLevel(const library::LevelLibItem& level) {
    _levels->SetPlayingLevel(level);
    _lives->ReserveLife();
}

void Player::AbortLevel() { FinishLevel({.isVictory = false}); }

void Player::FinishLevel(const shared::LevelResult& result) {
    _lives->UnreserveLife(result.isVictory);
    _levels->FinishLevel(result);
}

bool Player::CheckTargeting(const std::vector<shared::ResponseTargeting>& targeting) const { return targeting.empty(); }

int Player::CurrentLevelOrder() const {
    auto control = library::ControlLibrary::Instance()->Client();
    return control ? std::min(RawCurrentLevelOrder(), control->lastLevel) : RawCurrentLevelOrder();
}

void Player::SyncControllersFakeDatas() { _money->SyncDatas(); }

}  // namespace game::player

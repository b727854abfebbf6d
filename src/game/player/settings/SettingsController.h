#pragma once
#include "core/audio/BaseSettingsController.h"
#include "game/player/document/PlayerGameSettings.h"
#include "game/shared/PlayerFacts.h"

namespace game::player {

// The language, the switches and the ids of the player on this device. Each change is stored at once: the player
// listens to OnChanged. Setting what is already there tells nobody.
class SettingsController final : public core::BaseSettingsController, public shared::DeviceSettings {
public:
    explicit SettingsController(PlayerGameSettings& settings) : _settings(settings) {}

    Event<> OnLanguageChanged, OnMobileIdChanged, OnSocialIdChanged;

    std::string Locale() const override { return _settings.locale; }
    void SetLocale(const std::string& locale) override;
    int LibVersionCode() const override { return _settings.libVersionCode; }
    void SetLibVersionCode(int versionCode) override { Set(_settings.libVersionCode, versionCode); }
    bool IsSoundsEnabled() const override { return _settings.isSoundsEnabled; }
    void SetSoundsEnabled(bool enabled) override { Set(_settings.isSoundsEnabled, enabled); }
    bool IsMusicEnabled() const override { return _settings.isMusicEnabled; }
    void SetMusicEnabled(bool enabled) override { Set(_settings.isMusicEnabled, enabled); }
    bool IsNotificationsEnabled() const { return _settings.isNotificationsEnabled; }
    void SetNotificationsEnabled(bool enabled) { Set(_settings.isNotificationsEnabled, enabled); }
    bool IsDirty() const { return _settings.isDirty; }
    void SetDirty(bool dirty) { Set(_settings.isDirty, dirty); }
    const std::string& Hash() const { return _settings.hash; }
    void SetHash(const std::string& hash) { Set(_settings.hash, hash); }
    bool HasChangedHands() const { return _settings.hasChangedHands; }
    void SetChangedHands(bool changed) { Set(_settings.hasChangedHands, changed); }
    const std::string& SocialId() const { return _settings.sid; }
    // Another player goes on at this device; empty: the one without an account.
    void SetSocialId(const std::string& id);
    const std::string& MobileId() const { return _settings.pid; }
    void SetMobileId(const std::string& id);  // stores the id; an empty one changes nothing
    uint32_t Id() const { return _settings.id; }
    void SetId(uint32_t id) { Set(_settings.id, id); }
    // The player's id for others. The social and the mobile id are logins: whoever knows one can play as this player.
    std::string PublicId() const { return _settings.id == 0 ? "" : std::to_string(_settings.id); }

    // As the server has told them in this run.
    std::string Country;
    int64_t RegisterStamp = 0;

private:
    template <class T>
    bool Set(T& field, const T& value) {
        if (field == value) return false;
        field = value;
        CallOnChanged();
        return true;
    }
    PlayerGameSettings& _settings;
};

// What holds for this run only.
struct SessionGameSettings {
    static inline int DebugSetSeed = 0;  // the seed of every level, from 1; 0: each level has its own
};

}  // namespace game::player

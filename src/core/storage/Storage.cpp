/*
 * Stores texts in the engine's settings under the key followed by the user's id, and turns
 * exceptions from there into log entries and failed results. The secure variants put the cipher in
 * front of Save and behind Load, and refuse to work without one.
 */
#include "core/storage/Storage.h"

#include "base/Log.h"
#include "core/log/Debug.h"
#include "engine/device/Settings.h"

namespace core {

bool PlayerPrefsStorage::Save(const std::string& key, const std::string& data, const std::string& userId) {
    try {
        // The two parts are joined without a separator: "save" and "42" give "save42". Remove and
        // Load have to build the same name.
        engine::Settings::Instance()->Set(key + userId, data);
        return true;
    } catch (const std::exception& failure) {
        logs::Error("{}", failure.what());
        logs::Warning("PlayerPrefs with key : {}can't saved", key);
        return false;
    }
}

bool PlayerPrefsStorage::SaveSecure(const std::string& key, const std::string& data, const std::string& userId) {
    if (_crypter) return Save(key, _crypter->Encrypt(data), userId);
    logs::Error("Can't save secure, ICrypter is null");
    return false;
}

void PlayerPrefsStorage::Remove(const std::string& key, const std::string& userId) {
    logs::Info("Clean PlayerPrefs with id : {}{}", key, userId);
    try {
        engine::Settings::Instance()->Set(key + userId, "");
    } catch (const std::exception& failure) {
        logs::Error("{}", failure.what());
    }
}

ReadResult PlayerPrefsStorage::Load(const std::string& key, const std::string& userId) {
    try {
        auto& settings = *engine::Settings::Instance();
        if (auto text = settings.Read(key + userId)) return ReadResult::Success(std::move(text));
        logs::Format(Debug::isDebugBuild ? logs::Kind::Warning : logs::Kind::Info, "Key with id {} not found",
                     key + userId);
        // A missing key is a success without data, which lets callers tell it from a failed read.
        return ReadResult::Success({});
    } catch (const std::exception& failure) {
        logs::Error("{}", failure.what());
        return ReadResult::Fail(failure.what());
    }
}

ReadResult PlayerPrefsStorage::LoadSecure(const std::string& key, const std::string& userId) {
    if (!_crypter) {
        logs::Error("Can't load secure, ICrypter is null");
        return ReadResult::Fail("Can't load secure, ICrypter is null");
    }
    ReadResult result = Load(key, userId);
    if (!result.IsSuccess) return result;
    try {
        if (result.Data) return ReadResult::Success(_crypter->Decrypt(*result.Data));
    } catch (const std::exception&) {  // the result says it
    }
    // Reached for a missing key as well as for a text that can't be decrypted. So, unlike in Load,
    // a missing key is a failure here, reported with "null".
    return ReadResult::Fail("PlayerPrefsStorage -> LoadSecure: can't decrypt: " + result.Data.value_or("null"));
}

}  // namespace core

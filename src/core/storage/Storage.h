#pragma once
#include <memory>
#include <optional>
#include <string>

#include "base/Json.h"
#include "core/storage/Aes.h"

namespace core {

struct ReadResult {
    bool IsSuccess = false;
    std::string Error;
    std::optional<std::string> Data;

    static ReadResult Success(std::optional<std::string> data) { return {true, {}, std::move(data)}; }
    static ReadResult Fail(std::string error) { return {false, std::move(error), {}}; }
};

// Texts by key and, if given, by user. Saving logs its failures, and answers with false.
class IStorage {
public:
    virtual ~IStorage() = default;
    virtual bool Save(const std::string& key, const std::string& data, const std::string& userId = {}) = 0;
    virtual bool SaveSecure(const std::string& key, const std::string& data, const std::string& userId = {}) = 0;
    virtual void Remove(const std::string& key, const std::string& userId = {}) = 0;
    virtual ReadResult Load(const std::string& key, const std::string& userId = {}) = 0;
    virtual ReadResult LoadSecure(const std::string& key, const std::string& userId = {}) = 0;

    bool Save(const std::string& key, const JsonRecord auto& record, const std::string& userId = {}) {
        return Save(key, ToJson(record), userId);
    }
    bool SaveSecure(const std::string& key, const JsonRecord auto& record, const std::string& userId = {}) {
        return SaveSecure(key, ToJson(record), userId);
    }
};

// Over the stored settings; secure values need the cipher.
class PlayerPrefsStorage : public IStorage {
public:
    explicit PlayerPrefsStorage(std::unique_ptr<ICrypter> crypter) : _crypter(std::move(crypter)) {}

    using IStorage::Save;
    using IStorage::SaveSecure;
    bool Save(const std::string& key, const std::string& data, const std::string& userId = {}) override;
    bool SaveSecure(const std::string& key, const std::string& data, const std::string& userId = {}) override;
    void Remove(const std::string& key, const std::string& userId = {}) override;  // leaves an empty text under the key
    ReadResult Load(const std::string& key,
                    const std::string& userId = {}) override;  // no data if there is no such key
    ReadResult LoadSecure(const std::string& key, const std::string& userId = {}) override;

private:
    std::unique_ptr<ICrypter> _crypter;
};

}  // namespace core

/*
 * Checks encryption of stored values, storage by user, plain file access, cloud answers and the
 * choice of server and library version. StorageTest gives its tests a temporary folder with
 * settings on top, so PlayerPrefsStorage can be judged by what the settings hold afterwards. The
 * members are built from top to bottom: the folder must exist before the settings that live in it.
 * LogLines catches what is logged, because a failed write shows up there and not as an exception.
 */
#include <gtest/gtest.h>

#include "LogLines.h"
#include "TempFolder.h"
#include "core/Config.h"
#include "core/storage/Clouds.h"
#include "core/storage/Storage.h"
#include "core/storage/UniversalFile.h"
#include "engine/device/Settings.h"

namespace {

using namespace core;

struct Answer {
    std::string answer;
    FIELDS(answer)
};

struct StorageTest : testing::Test {
    std::unique_ptr<ICrypter> Crypter() { return std::make_unique<Aes>(AesConfig{"password", "saltsalt", 4}); }

    TempFolder temp;
    engine::UserFolder files{temp.path};
    engine::Settings settings{files};
    LogLines log;
};

TEST(Aes, GivesTheSameTextForTheSameSettings) {
    Aes aes({"password", "saltsalt", 4});
    // Padding always adds something: an empty text fills one block of 16 bytes, which is 24
    // characters of base64, and 16 bytes of text need a second block, so 32 bytes become 44
    // characters.
    EXPECT_EQ(aes.Encrypt("").size(), 24u);
    EXPECT_EQ(aes.Encrypt("16 bytes of text").size(), 44u);
    EXPECT_EQ(aes.Encrypt("Zembrel"), "5dRuZemD9r1Ai/JbMeLxDg==") << "stored documents would be lost";
    EXPECT_EQ(aes.Decrypt(aes.Encrypt("Привет, ∞")), "Привет, ∞");
    EXPECT_NE(Aes({"password", "saltsalt", 5}).Encrypt("Zembrel"), aes.Encrypt("Zembrel"));
    // Each one fails at another step: Zm9v is proper base64 but yields three bytes, less than a
    // block, while the last has the length of a whole block.
    for (const char* damaged : {"", "Zm9v", "not base64", "AAAAAAAAAAAAAAAAAAAAAA=="})
        EXPECT_THROW(aes.Decrypt(damaged), std::runtime_error) << damaged;
    EXPECT_THROW(Aes({"password", "short", 4}), std::invalid_argument);
    EXPECT_THROW(Aes({"password", "saltsalt", 0}), std::invalid_argument);
}

TEST_F(StorageTest, KeepsSecureValuesByUser) {
    PlayerPrefsStorage storage(Crypter());
    storage.SaveSecure("PlayerData", "document", "42");
    // The stored key is the name followed directly by the user: PlayerData and 42 give
    // PlayerData42.
    EXPECT_TRUE(settings.Has("PlayerData42"));
    EXPECT_EQ(settings.Get("PlayerData42").find("document"), std::string::npos);
    EXPECT_EQ(storage.LoadSecure("PlayerData", "42").Data, "document");
    storage.SaveSecure("Settings", Answer{"yes"}, "42");
    EXPECT_EQ(storage.LoadSecure("Settings", "42").Data, R"({"answer":"yes"})");

    const std::string refused = "PlayerPrefsStorage -> LoadSecure: can't decrypt: ";
    // A key that was never saved loads with success but without Data, and LoadSecure writes that
    // absence as null in its error.
    EXPECT_TRUE(storage.Load("PlayerData", "").IsSuccess);
    EXPECT_FALSE(storage.Load("PlayerData", "").Data);
    EXPECT_EQ(storage.LoadSecure("PlayerData", "").Error, refused + "null");
    storage.Save("PlayerData", "in the clear", "");
    EXPECT_EQ(storage.LoadSecure("PlayerData", "").Error, refused + "in the clear");
    storage.Remove("PlayerData", "42");
    // After Remove the value is an empty text, not an absent one, so the refusal below ends right
    // after its colon.
    EXPECT_EQ(storage.Load("PlayerData", "42").Data, "");
    EXPECT_EQ(storage.LoadSecure("PlayerData", "42").Error, refused);
}

TEST_F(StorageTest, WithoutCipherNothingSecureIsStored) {
    PlayerPrefsStorage storage(nullptr);
    storage.SaveSecure("key", "secret", "");
    EXPECT_FALSE(settings.Has("key"));
    EXPECT_EQ(log.Last(), "E: Can't save secure, ICrypter is null");
    EXPECT_EQ(storage.LoadSecure("key", "").Error, "Can't load secure, ICrypter is null");
}

TEST_F(StorageTest, FailedWritesAreOnlyLogged) {
    PlayerPrefsStorage storage(Crypter());
    // With its folder gone the settings can't be written, yet Save must return normally and leave
    // a warning.
    std::filesystem::remove_all(temp.path);
    storage.Save("key", "value", "");
    EXPECT_EQ(log.Last(), "W: PlayerPrefs with key : keycan't saved");
    UniversalFile::Save("no folder/file", "text");
    EXPECT_EQ(log.Last().substr(0, 2), "E:");
    EXPECT_THROW(UniversalFile::Load("no folder/file"), std::filesystem::filesystem_error);
}

// Of two who ask for the same save the second is refused; an answer finds the first one, once.
TEST_F(StorageTest, CloudsAnswerWhoeverHasAsked) {
    std::string heard;
    auto hear = [&](const ReadResult& result) { heard += result.Data.value_or(result.Error) + ". "; };
    const auto cloud = CloudFactory::Create();
    cloud->Load("game", hear);
    cloud->Load("game", hear);
    cloud->NotifySuccess("game", "level 7");
    // The refusal comes first because the second Load is answered at once, while the first waits
    // for NotifySuccess.
    EXPECT_EQ(heard, "BaseCloud -> AddHandler: key game already exists!. level 7. ");
    cloud->NotifyFail("game", "late");
    EXPECT_EQ(log.Last(), "E: BaseCloud -> NotifyFail: handler not found for key: game");
    heard.clear();
    MacCloud().Load("game", hear);
    // MacCloud answers within Load, with neither data nor an error text, so just the separator is
    // heard.
    EXPECT_EQ(heard, ". ");
}

TEST_F(StorageTest, DebugHostOverridesTheServerInEveryBuild) {
    EXPECT_EQ(ServerConfig::GetHostUrl(), ServerConfig::PRODUCTION_HOST_URL);
    settings.Set("DEBUG_HOST", "localhost:8080");
    EXPECT_EQ(ServerConfig::GetHostUrl(), "localhost:8080");
    EXPECT_FALSE(ServerConfig::IsValid("localhost:8080"));
    EXPECT_FALSE(ServerConfig::IsValid("")) << "though production has no host yet";
    // An empty override counts as none, which brings the production host back.
    settings.Set("DEBUG_HOST", "");
    EXPECT_EQ(ServerConfig::GetHostUrl(), ServerConfig::PRODUCTION_HOST_URL);
}

TEST(LibraryConfig, ProductionIsTheEmptyVersion) {
    EXPECT_TRUE(LibraryConfig::AreLibversEqual("production", ""));
    EXPECT_FALSE(LibraryConfig::AreLibversEqual("try", "preprod"));
    // Empty braces mean no version at all, which differs from the empty text that stands for
    // production.
    EXPECT_THROW(LibraryConfig::AreLibversEqual("try", {}), std::invalid_argument);
    EXPECT_EQ(LibraryConfig::GetLibverForShow(""), "production");
    EXPECT_EQ(LibraryConfig::GetLibverForShow({}), "null");
}

}  // namespace

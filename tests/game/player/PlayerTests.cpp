/*
 * Drives a player through whole lives on a temporary device and checks what the next life finds
 * there. Constructing a PlayerRun or a Start is a start of the game, leaving its scope is the end,
 * and another one in the same folder is the next start, so the folder carries the state from one
 * to the other. PlayerRun also finalizes the start and has a Hub whose frames and pauses a test
 * can trigger. Start stops after initialization and writes through a storage with a countdown,
 * which lets a test cut the writing off at a chosen text. The last tests check billing and offer
 * counters on plain data, without a player.
 */
#include <gmock/gmock.h>

#include "PlayerRun.h"
#include "game/host/ErrorReports.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"

namespace {

using namespace game::player;

// The framework builds a fixture for each test, so every test begins with a folder of its own.
// Tests that repeat a scenario in a loop and need a clean device each time make a further
// TempFolder inside the loop.
struct PlayerTest : testing::Test {
    TempFolder device;
};

// The key names and default values are the format of documents that are already stored, odd
// spellings included. Renaming a field in the code without keeping its key would make old
// documents lose that value.
TEST_F(PlayerTest, TheDocumentLastsWithKeysOfItsOwn) {
    PlayerData written;
    written.levels.plannedLevel = {.LevelId = 7, .LevelType = game::shared::LevelType::Event};
    written.specialOfferData.GetOffer(game::shared::BankType::Piggy).bowsInPiggy = 3;
    const std::string text = ToJson(written);
    for (const char* part :
         {R"({"timeHack":0,)", R"("stamp":-1,)", R"("sessionId":1,)", R"("lives":{"count":5,)",
          R"("plannedLevel":{"LevelId":7,"LevelType":1,)", R"("currencyId":1,"count":0)", R"("chatIsActive":true)",
          R"("LevelRangeShowsData":{)", R"("roulleteEventItem":{"isActive)", R"("paidSpinIndex":1,)",
          R"("type":9,"bankId":0,)", R"("idfaRequested":false)"})
        EXPECT_THAT(text, testing::HasSubstr(part));
    // Comparing texts rather than objects catches each written field that reading drops or alters.
    EXPECT_EQ(ToJson(FromJson<PlayerData>(text)), text);
    // A null, an unknown key and missing keys must all be tolerated. The text has no lives, so
    // their count keeps its default of 5.
    const auto old = FromJson<PlayerData>(R"({"stamp":5,"oldData":null,"aKeyOfTheServer":[1]})");
    EXPECT_EQ(old.lives.count, 5);
}

// The first start writes by frames and the second relies on the end of the first, so both ways to
// the disk are covered.
TEST_F(PlayerTest, ANewOneIsRegisteredAndTheNextStartFindsIt) {
    std::string hash;
    {
        PlayerRun first(device.path);
        EXPECT_TRUE(first.player.IsPlayerCreated());
        hash = first.player.Settings().Hash();
        EXPECT_THAT(hash, testing::MatchesRegex(".+-[0-9]+"));
        EXPECT_FALSE(first.settings.Has("PlayerData")) << "nothing is written inside the frame";
        first.hub.Run(1);
        // The document goes through the secure side of the storage, so even a key as plain as
        // "lives" can't be found in the raw text. The settings below are readable JSON.
        EXPECT_THAT(first.settings.Get("PlayerData"), testing::Not(testing::HasSubstr("lives")));
        // Cleared first, so that the flag seen afterwards can come from SaveData alone.
        first.player.Settings().SetDirty(false);
        first.player.GetData().levels.currentLevelOrder = 12;
        first.player.SaveData();
        EXPECT_THAT(first.settings.Get("PlayerSettings"), testing::HasSubstr(R"("isDirty":true)"));
    }  // ended in the same frame
    // No frame has run since SaveData, so level 12 can be here only because the end of the first
    // player stored it. PlayerRun declares the player last for this: members are destroyed in
    // reverse order, and the storage still exists when the player goes.
    PlayerRun second(device.path);
    EXPECT_FALSE(second.player.IsPlayerCreated());
    EXPECT_EQ(second.player.GetData().levels.currentLevelOrder, 12u);
    EXPECT_EQ(second.player.GetData().sessionId, 2);
    EXPECT_EQ(second.player.Settings().Hash(), hash);
}

// ---- Whose game it is

// Takes so many texts; then the game has been killed, and nothing arrives any more, or the disk is full.
struct MortalStorage final : core::IStorage {
    // The budget is a reference to the test's own variable. A test can thus change it in mid-game,
    // carry the rest over to the next start, and read from it afterwards whether it ran out.
    MortalStorage(int& left, bool isFull) : left(left), isFull(isFull) {}
    bool Save(const std::string& key, const std::string& data, const std::string&) override {
        // Checked before the countdown, so a refused text uses up none of the budget.
        if (key == refused) return false;
        // The count is tested before it is lowered: with 1 left this text is stored and 0 remain,
        // and the next one is dropped and leaves -1. A killed game is told that the dropped text
        // was saved, as there is nobody left to react; a full disk reports the failure, and the
        // player must cope with it.
        return left-- <= 0 ? !isFull : storage.Save(key, data);
    }
    bool SaveSecure(const std::string& key, const std::string& data, const std::string&) override {
        return left-- <= 0 ? !isFull : storage.SaveSecure(key, data);
    }
    // A removal costs one unit like a text and is silently skipped once the budget is spent, so a
    // kill can also fall between a write and the removal that follows it.
    void Remove(const std::string& key, const std::string&) override {
        if (left-- > 0) storage.Remove(key);
    }
    // Reading is not limited and sees just what really reached the storage.
    core::ReadResult Load(const std::string& key, const std::string&) override { return storage.Load(key); }
    core::ReadResult LoadSecure(const std::string& key, const std::string&) override { return storage.LoadSecure(key); }
    int& left;
    const bool isFull;
    std::string refused;  // the one text that finds no room in any case
    GamePrefsStorage storage;
};

// The start of a game that has no server.
struct Start {
    // Runs the initialization alone, with no finalization and no frames, so the texts that are
    // counted come from the calls that the test makes and from the player's own start and end.
    explicit Start(const std::filesystem::path& folder, int& left, bool isFull = false)
        : settings(engine::Folder(folder)), storage(left, isFull) {
        // This writes to the caller's variable. A budget of 0 without a full disk therefore means
        // a fresh start with 1000 texts, not a start that is killed at once.
        if (left <= 0 && !isFull) left = 1000;  // the killed one was the last
        player.CreateInitProcess()->Execute();
    }
    // Stores at once instead of waiting for a frame. The result tells whether the storage took it;
    // after a kill that says nothing, since the dropped texts are reported as saved.
    bool Play(uint32_t level) {
        player.GetData().levels.currentLevelOrder = level;
        player.SaveData();
        return player.SavePlayerDataToLocal();
    }
    engine::Settings settings;
    MortalStorage storage;
    // Declared last, so it is destroyed first and what it writes at its end still passes through
    // the countdown.
    Player player{storage};
};

// Tries a kill after 0, 1, 2 and more texts, and stops with the first round in which the budget
// lasts to the end. The number of texts that a change of hands takes is therefore written down
// nowhere and may change.
TEST_F(PlayerTest, TheGuestsGameComesBackWhereverAGameIsKilled) {
    constexpr int Enough = 1000;
    bool isKilled = true;
    for (int writes = 0; isKilled; ++writes) {
        SCOPED_TRACE(writes);
        TempFolder phone;
        std::string hash;
        int left = Enough;
        {
            Start guest(phone.path, left);
            guest.Play(30);
            guest.player.Settings().SetId(7);
            // A clean flag, a set id and a known hash make it visible whether the guest's settings
            // come back together with the document.
            guest.player.Settings().SetDirty(false);
            hash = guest.player.Settings().Hash();
            // The countdown begins right before the change of hands. What is left over goes on
            // counting through the following starts, so the kill can also hit Ada's game or the
            // way back.
            left = writes;
            guest.player.ChangeHands("ada");
        }
        isKilled = false;
        for (bool isBack = false; !isBack;) {
            // A spent budget means that the game before was killed. The round is marked for
            // another pass, and the next start gets room again.
            if (left <= 0) isKilled = true, left = Enough;
            Start next(phone.path, left);
            const SettingsController& settings = next.player.Settings();
            if (settings.SocialId() == "ada") {
                // Ada's 6, and the 7 that is played after she has already left, must not reach the
                // guest's game, which stands at 30.
                next.Play(6);
                next.player.ChangeHands({});
                next.Play(7);  // while it ends
            } else if (left > 0) {
                isBack = true;
                EXPECT_EQ(next.player.GetData().levels.currentLevelOrder, 30u);
                EXPECT_EQ(std::tuple(settings.Hash(), settings.IsDirty(), settings.PublicId()),
                          std::tuple(hash, false, "7"));
                EXPECT_FALSE(settings.HasChangedHands());
            }
        }
    }
}

// It has room for so many more texts while the guest's game comes back, and once more for as many.
TEST_F(PlayerTest, TheGuestsGameComesBackOnAFullDisk) {
    for (int writes = 0; writes < 8; ++writes) {
        SCOPED_TRACE(writes);
        // The level that the player was last told is stored. It rises only when Play reports
        // success, so a failed save may lose progress but a confirmed one may not.
        uint32_t stored = 30;
        TempFolder phone;
        int left = 1000;
        {
            Start guest(phone.path, left);
            guest.Play(30);
            guest.player.ChangeHands("ada");
        }
        {
            Start ada(phone.path, left);
            ada.Play(6);
            ada.player.ChangeHands({});
        }
        {
            left = writes;
            Start guest(phone.path, left, true);
            // Holds even with room for 0 texts: the guest's game must be readable before it has
            // been moved back to its place.
            EXPECT_EQ(guest.player.GetData().levels.currentLevelOrder, 30u);
            if (guest.Play(31)) stored = 31;
            left = writes;
            if (guest.Play(32)) stored = 32;
        }
        left = 1000;
        // At least, not exactly: a save that reported a failure may still have brought the newer
        // document to the disk.
        EXPECT_GE(Start(phone.path, left).player.GetData().levels.currentLevelOrder, stored);
    }
}

// Changing hands needs two texts here, so it is tried with room for none and for one. Both times
// it must report failure and leave the guest in charge, and the guest's later progress to 31 must
// still be stored.
TEST_F(PlayerTest, NobodyElseBeginsOnAFullDisk) {
    int left = 1000;
    {
        Start guest(device.path, left, true);
        guest.Play(30);
        for (int writes = 0; writes < 2; ++writes) {  // the guest's game, and who plays
            left = writes;
            EXPECT_FALSE(guest.player.ChangeHands("ada")) << writes;
            EXPECT_EQ(guest.player.Settings().SocialId(), "");
        }
        left = 1000;
        guest.Play(31);
    }
    Start next(device.path, left);
    EXPECT_EQ(next.player.GetData().levels.currentLevelOrder, 31u);
    EXPECT_FALSE(next.player.Settings().HasChangedHands());
}

TEST_F(PlayerTest, ARefusedLoginStaysAwayWhenTheSettingsAreDamaged) {
    int left = 1000;
    {
        Start guest(device.path, left);
        // The refusal lasts until the guest has ended, so a later attempt to save the settings
        // can't replace the damaged text that is set below.
        guest.storage.refused = Player::PLAYER_SETTINGS_FIELD;
        EXPECT_FALSE(guest.player.ChangeHands("ada"));
        // Goes past the counting storage straight to the device. The next start has to manage
        // without these settings, and must not take "ada" from a trace that the failed login left.
        guest.settings.Set(Player::PLAYER_SETTINGS_FIELD, "{");
    }
    EXPECT_EQ(Start(device.path, left).player.Settings().SocialId(), "");
}

// Round one is the guest at 30, who hands over to Ada. She finds 30, plays to 6 and hands over to
// Bob, who must find 30 again and not her 6. His hand-over to nobody brings the guest back, still
// at 30.
TEST_F(PlayerTest, EverybodyWhoSignsInBeginsWithTheGuestsGame) {
    int left = 1000;
    for (const char* next : {"ada", "bob", ""}) {  // the network has forgotten Ada's login
        Start start(device.path, left);
        if (start.player.Settings().SocialId().empty()) start.Play(30);
        EXPECT_EQ(start.player.GetData().levels.currentLevelOrder, 30u) << next;
        const bool isGuest = start.player.Settings().SocialId().empty();
        start.Play(isGuest ? 30 : 6);
        // The guest buys in bank 1, the others in bank 2. The document that Ada and Bob begin with
        // contains the guest's purchase, yet their account counts 1 and the guest's counts 0.
        start.player.AddBilling({.timestamp = 1, .bankId = isGuest ? 1 : 2});
        EXPECT_EQ(start.player.BillingOfAccount().count, isGuest ? 0 : 1);
        start.player.ChangeHands(next);
    }
    EXPECT_EQ(Start(device.path, left).player.GetData().levels.currentLevelOrder, 30u);
}

TEST_F(PlayerTest, TheGuestsGameSurvivesWhoeverChangesTheirMindBeforeTheNextStart) {
    int left = 1000;
    {
        Start guest(device.path, left);
        guest.Play(30);
        guest.player.ChangeHands("ada");
    }
    {
        Start ada(device.path, left);
        ada.Play(6);
        // Four changes within one game, with a repeat among them. The last one decides who plays
        // next, and none of them may put Ada's 6 in the place of the guest's 30.
        for (const char* next : {"", "", "bob", ""}) ada.player.ChangeHands(next);
    }
    EXPECT_EQ(Start(device.path, left).player.GetData().levels.currentLevelOrder, 30u);
}

// Writes down the calls that the player makes to an area, so that their order can be compared as
// one text.
struct Diary final : PlayerSubcontroller {
    explicit Diary(std::string& entries) : entries(entries) {}
    // The document stays the player's; the pointer is good until the next Clear or ReloadData.
    void ReloadData(PlayerData& newData) override { entries += "reload ", data = &newData; }
    void Clear() override { entries += "clear ", data = nullptr; }
    void Init() override { entries += "init "; }
    // Changes the document at the very end. This needs the document to be still attached, so the
    // player must dispose of an area without clearing it first, and must store after disposing.
    void Dispose() override { entries += "end", Note(9); }
    void Note(int number) { data->timeHack = number, DispatchInternalDataChanged(); }
    std::string& entries;
    PlayerData* data = nullptr;
};

TEST_F(PlayerTest, AFurtherAreaIsSetUpSavedReloadedAndEndedLikeItsOwn) {
    std::string entries;
    Diary* diary = nullptr;
    {
        // The areas belong to the player from here on. The raw pointer in the test is good as long
        // as the run is, and the text must outlive the run because the diary writes to it at its
        // end.
        PlayerRun run(device.path, "{}", {}, [&] {
            Areas areas;
            areas.push_back(std::make_unique<Diary>(entries));
            diary = static_cast<Diary*>(areas.back().get());
            return areas;
        });
        run.hub.Run(1);
        const uint64_t before = run.player.ChangeCount();
        diary->Note(5);
        EXPECT_EQ(run.player.ChangeCount(), before + 1);
        // The second set-up adds "clear reload init" to the text. The one change after it must
        // raise the count by exactly one, so setting up counts as no change and doesn't listen to
        // the area twice.
        run.player.CreateFinalizationProcess()->Execute();
        diary->Note(6);
        EXPECT_EQ(run.player.ChangeCount(), before + 2);
    }
    EXPECT_EQ(entries, "reload init clear reload init end");
    EXPECT_EQ(PlayerRun(device.path).player.GetData().timeHack, 9) << "what it changes at its end is stored";
}

TEST_F(PlayerTest, ASessionEndsAfterFiveMinutesAway) {
    PlayerRun run(device.path);
    // The limit is inclusive: 299 seconds keep session 1 and 300 begin session 2. A clock that was
    // set back by an hour begins nothing.
    for (const auto& [seconds, session] : {std::pair(299, 1), {300, 2}, {-3600, 2}}) {
        run.hub.frame.onPause(true);
        engine::Clock::Instance().Pass(seconds);
        run.hub.frame.onPause(false);
        EXPECT_EQ(run.player.GetData().sessionId, session) << seconds;
    }
    // A day passes, but the return has no pause before it, so there is no absence to measure.
    engine::Clock::Instance().Pass(86400);
    run.hub.frame.onPause(false);
    EXPECT_EQ(run.player.GetData().sessionId, 2) << "nobody was away";
}

// Begins with a start, and so changes the document before the life is reckoned.
struct Offer final : PlayerSubcontroller {
    void ReloadData(PlayerData&) override {}
    void Clear() override {}
    // Runs while the areas are being set up, so how long the game was closed must not be lost
    // through this save. The last row of the table still expects 5 lives.
    void Init() override { Player::Instance()->SaveData(); }
    void Dispose() override {}
};

// The document has one life reserved for a level that was being played. It comes back only if both
// times are long enough: two nights and one night give 5, but ten minutes in either place give 4.
TEST_F(PlayerTest, TheLifeThatAClosedLevelHasCostComesBackMeanwhile) {
    constexpr int Minute = 60, Night = 480 * Minute;
    PlayerRun(device.path).hub.Run(1);  // a new player changes the document, too
    for (const auto& [full, closed, isTaken, hasOffer, lives] : {std::tuple(2 * Night, Night, false, false, 5),
                                                                 {2 * Night, 10 * Minute, false, false, 4},
                                                                 {10 * Minute, Night, false, false, 4},
                                                                 {2 * Night, Night, true, false, 5},
                                                                 {2 * Night, Night, false, true, 5}}) {
        SCOPED_TRACE(fmt::format("full {} seconds ago, closed {}, elsewhere: {}, an offer: {}", full, closed, isTaken,
                                 hasOffer));
        // Runs between initialization and finalization, so the areas are set up with this
        // document. Its times come from the player's own clock, the one that the game goes by.
        const auto load = [full = full, closed = closed, isTaken = isTaken](Player& player) {
            const int now = static_cast<int>(player.Clock().GetTimeStamp());
            PlayerData data{.stamp = now - closed};
            data.lives = {.lastAutoIncrementStamp = now - full, .hasReservedLife = true};
            data.levels.isPlayingLevel = true;
            if (!isTaken) return void(player.GetData() = data);
            // The same document taken over from elsewhere and then stamped with the present. The
            // night that has passed must count all the same.
            player.SetData(data, false);
            player.GetData().stamp = now;  // newer than what it has replaced
        };
        PlayerRun run(device.path, "{}", load, [hasOffer = hasOffer] {
            Areas areas;
            if (hasOffer) areas.push_back(std::make_unique<Offer>());
            return areas;
        });
        run.hub.Run(1, 0);
        EXPECT_EQ(run.player.Lives()->Count(), lives);
    }
}

TEST_F(PlayerTest, EachStartAndEachReturnHasItsOwnNumberAndIsNoChangeForTheServer) {
    // The third run also returns after 300 seconds away, which uses up number 4, so the next start
    // is 5.
    for (const int session : {1, 2, 3, 5}) {
        PlayerRun run(device.path);
        run.hub.Run(1);
        EXPECT_EQ(run.player.GetData().sessionId, session);
        // Only the new player has something to send. The flag is cleared below, so a later start
        // that counted as a change would show.
        EXPECT_EQ(run.player.Settings().IsDirty(), session == 1);
        run.player.Settings().SetDirty(false);
        if (session != 3) continue;
        run.hub.frame.onPause(true);
        engine::Clock::Instance().Pass(300);
        run.hub.frame.onPause(false);
        EXPECT_FALSE(run.player.Settings().IsDirty());
    }
}

// The player wins on a full disk, which has room again before the game ends.
TEST_F(PlayerTest, WhatCouldntBeStoredIsStoredLater) {
    const auto place = device.path / "settings", away = device.path / "away";
    for (const bool isPaused : {false, true}) {
        PlayerRun run(device.path);
        run.hub.Run(1);
        run.player.Settings().SetDirty(false);
        // With the folder gone each write fails, just as on a full disk.
        std::filesystem::rename(place, away);
        // Counted up from what the round before has stored, so the expected level can't already be
        // on the disk.
        const uint32_t level = ++run.player.GetData().levels.currentLevelOrder;
        run.player.SaveData();
        run.hub.Run(2);
        EXPECT_FALSE(run.player.SavePlayerDataToLocal());
        std::filesystem::rename(away, place);
        // Two occasions for the late save, one in each round: going to the background and the end
        // of the player.
        isPaused ? run.hub.frame.onPause(true) : run.player.Dispose();
        // Read from the storage without another start. If nothing is stored, the empty document
        // gives the default level and the comparison fails instead of the access.
        const std::string stored = run.storage.LoadSecure(Player::PLAYER_DATA_FIELD).Data.value_or("{}");
        EXPECT_EQ(FromJson<PlayerData>(stored).levels.currentLevelOrder, level) << isPaused;
        EXPECT_THAT(run.settings.Get("PlayerSettings"), testing::HasSubstr(R"("isDirty":true)"));
    }
}

// There is no room while the player wins, and then for so many texts.
TEST_F(PlayerTest, WhatTheServerLacksNeverCountsAsSent) {
    for (int writes = 0; writes < 4; ++writes) {
        TempFolder phone;
        int left = 1000;
        {
            Start start(phone.path, left, true);
            start.Play(30);
            // From here on level 30 counts as sent, and level 31 is what the server lacks.
            start.player.Settings().SetDirty(false);
            left = 0;
            start.Play(31);
            left = writes;
            start.player.SavePlayerDataToLocal();
        }
        left = 1000;
        Start next(phone.path, left, true);
        // Either 31 didn't get to the disk, or it is marked as unsent. If the document were stored
        // ahead of the flag and the room ended between them, 31 would be there with a clean flag.
        EXPECT_TRUE(next.player.GetData().levels.currentLevelOrder == 30 || next.player.Settings().IsDirty()) << writes;
    }
}

TEST_F(PlayerTest, DamagedSettingsDontCostTheAccount) {
    // Stored by the end of this short run. The id must then be found somewhere other than in the
    // settings text, which is damaged in both rounds.
    PlayerRun(device.path).player.Settings().SetMobileId("7");
    for (const char* damaged : {"", "{"}) {
        engine::Settings(engine::Folder(device.path)).Set("PlayerSettings", damaged);
        EXPECT_EQ(PlayerRun(device.path).player.PlayerId(), "7") << damaged;
    }
}

TEST_F(PlayerTest, WhatCantBeReadIsKeptAside) {
    // Two kinds of damage: a text that can't be decrypted, and one that decrypts well but holds
    // broken JSON. The second is made by the storage itself and then read back raw.
    std::string damaged[] = {"damaged", ""};
    {
        PlayerRun run(device.path);
        run.storage.SaveSecure("PlayerData", R"({"lives":)");
        damaged[1] = run.settings.Get("PlayerData");
        run.hub.Run(1);
    }
    for (const std::string& text : damaged) {
        {
            TempFolder none;
            engine::Settings settings{engine::Folder(device.path)};
            settings.Set("PlayerData", text);
            // Without readable settings either, the start has to register a new player, and the
            // unreadable text must be kept unchanged in one of the spare fields.
            settings.Set("PlayerSettings", "{");
        }
        PlayerRun run(device.path);
        EXPECT_TRUE(run.player.IsPlayerCreated());
        EXPECT_FALSE(run.player.Settings().Hash().empty());
        EXPECT_TRUE(std::ranges::any_of(Player::UNREADABLE_DATA_FIELDS,
                                        [&](const char* field) { return run.settings.Get(field) == text; }));
    }
}

// Also after others between, and with what was begun under each. X: a start with another key is killed before the new
// game is stored; -: the document is gone.
TEST_F(PlayerTest, AGameComesBackWithTheKeyThatItWasWrittenWith) {
    // The second row has five keys in turn, so four games wait aside while one is played. The
    // third shows that four abortive starts don't push the game of "a" out.
    for (const std::string_view starts : {"abacbcab", "abcdeabcde", "aXaXaXaXabca", "ab-a"}) {
        SCOPED_TRACE(starts);
        TempFolder phone;
        std::map<char, int> levels;
        std::set<std::string> hashes;
        for (const char key : starts) {
            Hub hub;
            engine::Settings settings{engine::Folder(phone.path)};
            if (key == '-') {
                // Only the current document goes; the game of "a" that was put aside must still
                // come back.
                settings.Delete("PlayerData");
                continue;
            }
            core::PlayerPrefsStorage storage(std::make_unique<core::Aes>(core::AesConfig{{key}, "12345678"}));
            Player player(storage);
            player.CreateInitProcess()->Execute();
            // An unseen key reads as 0 from the map, which stands for a new player. After a first
            // game to 10 the same key must find level 11.
            EXPECT_EQ(player.IsPlayerCreated(), levels[key] == 0) << key;
            EXPECT_EQ(player.RawCurrentLevelOrder(), levels[key] + 1) << key;
            if (key == 'X') continue;
            EXPECT_TRUE(hashes.insert(player.Settings().Hash()).second) << "the server may have another game";
            player.SetLevel(static_cast<uint32_t>(levels[key] += 10), 1);
            player.SavePlayerDataToLocal();
        }
    }
}

// The game is killed after so many texts, or they are all that the disk has room for until later.
TEST_F(PlayerTest, WhatAnotherKeyHasWrittenSurvivesKillsAndFullDisks) {
    for (const bool isFull : {false, true})
        for (const bool hasKept : {false, true})
            for (int writes = 0; writes < 8; ++writes) {
                SCOPED_TRACE(fmt::format("full {}, kept {}, writes {}", isFull, hasKept, writes));
                TempFolder phone;
                int left = 1000;
                if (hasKept) Start(phone.path, left).Play(20);
                {
                    engine::Settings settings{engine::Folder(phone.path)};
                    // The spare fields are all occupied beforehand, so the start has to choose
                    // which one to give up.
                    for (const char* field : Player::UNREADABLE_DATA_FIELDS)
                        settings.Set(field, settings.Get("PlayerData"));  // an older copy in each place
                }
                if (hasKept) Start(phone.path, left).Play(30);
                {
                    engine::Settings settings{engine::Folder(phone.path)};
                    // The newest readable game, level 30, now exists in the first spare field
                    // alone, and the main field holds a foreign text. The start must save the
                    // foreign text without overwriting that one copy at any moment.
                    settings.Set(Player::UNREADABLE_DATA_FIELDS[0], settings.Get("PlayerData"));
                    settings.Set("PlayerData", "another key's");
                }
                {
                    left = writes;
                    Start start(phone.path, left, isFull);
                    start.Play(31);
                    // On the full disk there is room again before the second save; the killed game
                    // stays dead.
                    if (isFull) left = 1000;
                    start.Play(32);
                }
                left = 1000;
                Start next(phone.path, left);
                EXPECT_GE(next.player.GetData().levels.currentLevelOrder, hasKept ? 30u : 1u);
                EXPECT_TRUE(std::ranges::any_of(Player::UNREADABLE_DATA_FIELDS, [&](const char* field) {
                    return next.settings.Get(field) == "another key's";
                }));
            }
}

TEST_F(PlayerTest, NobodyGetsAnotherOnesGameWithItsKey) {
    // One whole game with the given key. It returns the level found at the start, which is one
    // above the level set in the game before.
    const auto play = [&](char key, uint32_t level, const char* next) {
        Hub hub;
        engine::Settings settings{engine::Folder(device.path)};
        core::PlayerPrefsStorage storage(std::make_unique<core::Aes>(core::AesConfig{{key}, "12345678"}));
        Player player(storage);
        player.CreateInitProcess()->Execute();
        const int found = player.RawCurrentLevelOrder();
        player.SetLevel(level, 1);
        player.SavePlayerDataToLocal();
        player.ChangeHands(next);
        return found;
    };
    play('a', 30, "ada");
    play('a', 60, "ada");
    play('b', 5, "");
    play('b', 7, "");
    // Ada's game would show as 61. The guest then plays to 8 and signs in as Ada, who begins with
    // the guest's game and so finds 9.
    EXPECT_NE(play('a', 8, "ada"), 61) << "it is Ada's, and the guest plays";
    EXPECT_EQ(play('a', 9, "ada"), 9);
}

TEST_F(PlayerTest, WhatNewPlayersBeginWithGoesToTheirOwnDocument) {
    constexpr const char* Tables =
        R"({"control":{"client":{"initialDrops":[{"id":99},{"id":1,"data":{"currency":[{"currencyID":1,"count":200}]}}]}}})";
    // Replaces the document by its own copy before the areas are set up. The 200 must still
    // arrive, and must arrive once: the next start finds 200 and not 400.
    const auto synchronise = [](Player& player) {
        player.SetData(FromJson<PlayerData>(ToJson(player.GetData())), false);
    };
    const auto takeServersCopy = [](Player& player) {
        player.SetData(FromJson<PlayerData>(R"({"moneyData":{"currencyCounts":[{"currencyId":1,"count":7}]}})"), false);
    };
    EXPECT_EQ(PlayerRun(device.path, Tables, synchronise).player.Money()->GetHardCount(), 200);
    EXPECT_EQ(PlayerRun(device.path, Tables).player.Money()->GetHardCount(), 200);
    TempFolder another, killed;
    // Ends the run from within its constructor, after the document is stored but before the areas
    // are set up. The next start is no longer the first, yet the player must still get the 200.
    const auto kill = [](Player& player) {
        player.SavePlayerDataToLocal();
        throw std::runtime_error("killed");
    };
    EXPECT_THROW(PlayerRun(killed.path, Tables, kill), std::runtime_error);
    EXPECT_EQ(PlayerRun(killed.path, Tables).player.Money()->GetHardCount(), 200);
    // A document that came from the server keeps its 7; the initial gift isn't added to it.
    EXPECT_EQ(PlayerRun(another.path, Tables, takeServersCopy).player.Money()->GetHardCount(), 7);
}

TEST_F(PlayerTest, HasOneKindOfTablesAtATime) {
    PlayerRun run(device.path);
    Player& player = run.player;
    int told = 0;
    auto listening = Player::LibraryModeChangedEvent.Add([&] { ++told; });
    // A save renews the stamp. Each call reports whether that has happened since the last one and
    // sets the mark again, so the first call just places the mark.
    auto isSaved = [&] { return std::exchange(player.GetData().stamp, -1) != -1; };
    using enum Player::LibraryMode;
    isSaved();

    player.SetLibraryMode(Ab, "test-3", 7, "b");
    EXPECT_EQ(player.GetCurrentLibver(), "test-3");
    EXPECT_TRUE(isSaved());
    // The same mode with the same values, given in another order, must not cause a save.
    player.SetAbLibraryMode(7, "test-3", "b");
    EXPECT_FALSE(isSaved());
    // Set behind the player's back, so the mode has to be looked up when it is asked for.
    // Returning to the main tables ends this, too, and empties the test data.
    run.settings.Set("hackedLibver", "try");
    EXPECT_EQ(player.GetCurrentLibraryMode(), Hack) << "what is forced wins";
    EXPECT_EQ(player.GetCurrentLibver(), "try");
    player.SetMainLibraryMode();
    EXPECT_EQ(player.GetCurrentLibraryMode(), Main);
    EXPECT_EQ(json::Write(player.GetData().abTestData).Write(), R"({"id":0,"libver":"null","track":""})");
    EXPECT_EQ(told, 3);
    EXPECT_THROW(player.SetLibraryMode(Undefined), std::invalid_argument);
}

TEST_F(PlayerTest, ReportsOfErrorsNameTheLastLevelWhereAllAreWon) {
    core::DebugLogger logger;
    const game::host::ErrorReports reports(logger);
    PlayerRun run(device.path, R"({"control":{"client":{"lastLevel":100}}})");
    // With level 100 won the next one would be 101, which the tables don't have, so the report
    // must stay at 100.
    run.player.SetLevel(100, 3);
    logger.CustomLog("a report", "test");
    EXPECT_EQ(logger.ErrorMessages().back().level, 100u);
}

TEST_F(PlayerTest, APurchaseCountsOnce) {
    BillingData billing;
    const BillingItem first{.timestamp = 5, .bankId = 1, .price = 0.125};
    EXPECT_TRUE(billing.AddItem(first));
    EXPECT_FALSE(billing.AddItem(first));
    // The total is rounded to cents with halves going to the even digit: 0.125 gives 0.12. The
    // exact sum is kept behind it, as 0.375 gives 0.38, while adding to the rounded 0.12 would
    // give 0.37.
    EXPECT_EQ(billing.paid, 0.12);
    EXPECT_TRUE(billing.AddItem({.timestamp = 5, .bankId = 2, .price = 0.25}));
    EXPECT_EQ(billing.paid, 0.38);
    EXPECT_EQ(billing.max, 0.25);
    EXPECT_EQ(billing.count, 2);
    // Without a transaction, time and bank together identify a purchase. With one, the transaction
    // decides, so the same "a" at another time is refused.
    EXPECT_TRUE(billing.AddItem({.timestamp = 6, .bankId = 1, .price = 1, .transaction = "a"}));
    EXPECT_FALSE(billing.AddItem({.timestamp = 7, .bankId = 1, .price = 1, .transaction = "a"}));
}

TEST_F(PlayerTest, OffersCountWhatWasBoughtAndShown) {
    SpecialOfferData data;
    SpecialOfferItem& offer = data.GetOffer(game::shared::BankType::Bundle);
    // Ten kinds, 2 to 11, and Bundle is among them. The reference taken before must stay valid
    // while the others are added, so the offers may not move in memory.
    for (int kind = 2; kind < 12; ++kind) data.GetOffer(static_cast<game::shared::BankType>(kind));
    EXPECT_EQ(&data.GetOffer(game::shared::BankType::Bundle), &offer);
    EXPECT_EQ(data.offers.size(), 10u);

    auto& bought = offer.boughtBankItems;
    using enum SpecialOfferItem::CounterType;
    // Asking for an unknown item gives 0 and must not create an entry.
    EXPECT_EQ(offer.GetItemBuyOrShowCount(bought, 5, Buy), 0);
    EXPECT_TRUE(bought.empty());
    EXPECT_EQ(offer.ChangeItemBuyOrShowCount(bought, 5, Buy, 2, true), 2);
    EXPECT_EQ(offer.ChangeItemBuyOrShowCount(bought, 5, Buy, 1, true), 3);
    EXPECT_EQ(offer.ChangeItemBuyOrShowCount(bought, 5, Show, 1, false), 1);
    EXPECT_TRUE(offer.TestItemBought(bought, 5, true));
    offer.ChangeItemFullBuyCount(bought, 5, 4, true);
    // Raises the bought count from 3 to the full 4. From then on the answer depends on the last
    // argument: true no longer reports the item as bought, false does. Bought, shown and full
    // counts share one entry.
    offer.ChangeItemBuyCountToFull(bought, 5);
    EXPECT_EQ(offer.GetItemBuyOrShowCount(bought, 5, Buy), 4);
    EXPECT_FALSE(offer.TestItemBought(bought, 5, true));
    EXPECT_TRUE(offer.TestItemBought(bought, 5, false));
    EXPECT_EQ(bought.size(), 1u);
}

}  // namespace

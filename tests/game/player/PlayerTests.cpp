#include <gmock/gmock.h>

#include "LogLines.h"
#include "PlayerRun.h"

namespace {

using namespace game::player;

struct PlayerTest : testing::Test {
    TempFolder device;
    LogLines log;
};

TEST_F(PlayerTest, TheDocumentLastsWithKeysOfItsOwn) {
    PlayerData written;
    written.levels.plannedLevel = {.LevelId = 7, .LevelType = game::shared::LevelType::Event};
    written.specialOfferData.GetOffer(game::shared::BankType::Piggy).bowsInPiggy = 3;
    const std::string text = ToJson(written);
    for (const char* part :
         {R"({"timeHack":0,)", R"("stamp":-1,)", R"("sessionId":1,)", R"("lives":{"count":5,)",
          R"("plannedLevel":{"LevelId":7,"LevelType":1,)", R"("currencyId":1,"count":0)", R"("chatIsActive":true)",
          R"("LevelRangeShowsData":{)", R"("roulleteEventItem":{"isActive)", R"("paidSpinIndex":1,)",
          R"("type":9,"bankId":0,)", R"("idfaRequested":false})"})
        EXPECT_THAT(text, testing::HasSubstr(part));
    EXPECT_EQ(ToJson(FromJson<PlayerData>(text)), text);
    const auto old = FromJson<PlayerData>(R"({"stamp":5,"oldData":null,"aKeyOfTheServer":[1]})");
    EXPECT_EQ(old.lives.count, 5);
}

TEST_F(PlayerTest, ANewOneIsRegisteredAndTheNextStartFindsIt) {
    std::string hash;
    {
        PlayerRun first(device.path);
        EXPECT_TRUE(first.player.IsPlayerCreated());
        hash = first.player.Settings().Hash();
        EXPECT_THAT(hash, testing::MatchesRegex(".+-[0-9]+"));
        EXPECT_FALSE(first.settings.Has("PlayerData")) << "nothing is written inside the frame";
        first.hub.Run(1);
        EXPECT_THAT(first.settings.Get("PlayerData"), testing::Not(testing::HasSubstr("lives")));
        first.player.Settings().SetDirty(false);
        first.player.GetData().levels.currentLevelOrder = 12;
        first.player.SaveData();
        EXPECT_THAT(first.settings.Get("PlayerSettings"), testing::HasSubstr(R"("isDirty":true)"));
    }  // ended in the same frame
    PlayerRun second(device.path);
    EXPECT_FALSE(second.player.IsPlayerCreated());
    EXPECT_EQ(second.player.GetData().levels.currentLevelOrder, 12u);
    EXPECT_EQ(second.player.GetData().sessionId, 2);
    EXPECT_EQ(second.player.Settings().Hash(), hash);
}

TEST_F(PlayerTest, WhatCantBeReadIsKeptAside) {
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
            settings.Set("PlayerSettings", "{");
        }
        PlayerRun run(device.path);
        EXPECT_TRUE(run.player.IsPlayerCreated());
        EXPECT_FALSE(run.player.Settings().Hash().empty());
        EXPECT_EQ(run.settings.Get(Player::UNREADABLE_DATA_FIELD), text);
    }
}

}  // namespace

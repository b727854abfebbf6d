/*
 * Checks how mails with lives get from the test server to the player and are taken in the post
 * window. A test puts mails into the server's world, fetches them through MailController and then
 * compares the controller's list with what should be held. The server can be told to fail at a
 * given request, which shows whether a mail comes twice.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "game/meta/mail/MailController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/LiveController.h"
#include "server/Faults.h"
#include "server/World.h"
#include "ui/windows/social/PostWindow.h"
#include "windows/Sample.h"

namespace {

using game::meta::MailController;

struct Mails : testing::Test {
    // The mails go to the last player of the server's world, and they are fetched before this
    // returns.
    void Send(std::initializer_list<int> mailIds) {
        ground.server.Change([&](devserver::World& world) {
            for (const int id : mailIds) world.players.back().mails.push_back({id, 1, "2", "Tobias", 0});
        });
        Fetch();
    }
    void Fetch() {
        bool isDone = false;
        mails.GetMail([&] { isDone = true; });
        // The callback writes to a local, so this must not return before it has run.
        ground.hand.WaitUntil([&] { return isDone; });
        ground.hand.Wait(0.3f);
    }
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    MailController& mails = *MailController::Instance();
};

TEST_F(Mails, ComeOnceWhateverBecomesOfTheAnswers) {
    size_t held = 0;
    for (const char* fault : {"missing", "lost", "error:1"}) {
        ground.server.Plan(devserver::ReadFault(std::string("mail.remove=") + fault));
        // The ids are 1000, 1001 and 1002, one new mail per fault. The fault is planned first, so
        // that it meets the removal that follows this fetch.
        Send({static_cast<int>(1000 + held)});
        EXPECT_EQ(mails.UserLiveMails().size(), ++held) << fault;
        // If a removal went wrong, the server may offer the same mail again; three more fetches
        // must not add it a second time.
        for (int i = 0; i < 3; ++i) Fetch();
        EXPECT_EQ(mails.UserLiveMails().size(), held) << fault;
        EXPECT_TRUE(game::player::Player::Instance()->GetData().mailData.handledMails.empty()) << "the server knows";
    }
}

TEST_F(Mails, GiveNoMoreLivesThanThereIsRoomFor) {
    windows::SetLives(3);
    Send({1, 2, 3, 4, 5, 6});
    EXPECT_EQ(mails.UserLiveMails().size(), 5) << "the last one waits on the server";
    ui::OpenPostWindow();
    ground.hand.Wait(1);
    ground.hand.Tap("PostWindow/TakeAll");
    ground.hand.Wait(1);
    EXPECT_EQ(game::player::Player::Instance()->Lives()->Count(), 5);
    // From 3 lives to 5 there is room for two, so 5 - 2 = 3 mails remain. With full lives the next
    // try brings an alert and uses up none.
    EXPECT_EQ(mails.UserLiveMails().size(), 3);
    ground.hand.Tap("PostWindow/TakeAll");
    ground.hand.Wait(1);
    ground.hand.Tap("AlertWindow/Ok");  // in front of the mails
    EXPECT_EQ(mails.UserLiveMails().size(), 3);
}

// Tables may allow more mails than the window shows.
TEST_F(Mails, MayAllBeTakenWhileTheirListGlides) {
    auto& held = game::player::Player::Instance()->GetData().mailData.userLiveMails;
    // Written straight into the player's data, past the five that a fetch has been seen to hold.
    for (int id = 1; id <= 30; ++id) held.push_back({1, "2", "Tobias", id, 0});
    windows::SetLives(0);
    ui::OpenPostWindow();
    ground.hand.Wait(1);
    ground.hand.Press("PostWindow/TakeAll");
    // Moved between press and release, so the list changes its place while the button is held.
    // Five of the 30 are taken, as there were no lives before.
    engine::Hand::Find("PostWindow/List")->Get<engine::ScrollView>()->SetPosition({});
    ground.hand.Release();
    ground.hand.Wait(1);
    EXPECT_EQ(mails.UserLiveMails().size(), 25);
}

}  // namespace

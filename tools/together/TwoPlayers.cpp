/*
 * Two scripts run side by side, one for each player, and meet through the server alone. Neither
 * can call the other, so each waits for what the other has caused: the friend searches until the
 * clan is there, the head waits for the request, the friend greets once let in, and the head
 * answers only after reading the greeting. A text or a wait changed in one script has to be
 * matched in the other, or both stand waiting.
 */
#include "together/TwoPlayers.h"

#include "game/meta/clans/ClanController.h"
#include "server/World.h"
#include "ui/windows/clans/ClansWindow.h"
#include "ui/windows/social/PostWindow.h"

namespace together {

namespace {

using engine::Hand;
using game::meta::ClanController;

// The friend searches for it as "two cats", so the search has to overlook capitals.
constexpr const char* Title = "Two Cats";

// Being a member is not enough, for the next steps type into the chat, which has to be on the
// screen too.
void AwaitClan(Game& game) {
    game.Await([] { return ClanController::Instance()->InClan() && Hand::Find("ChatPage"); });
    game.Pass(1);
}

// The whole text has to match, capitals included. Messages of another kind fail the cast and are
// passed over.
void AwaitText(Game& game, const char* text) {
    game.Await([text] {
        const auto& chat = ClanController::Instance()->Chat();
        for (int i = 0; i < chat.MessageCount(); ++i)
            if (auto* message = dynamic_cast<const game::meta::ClanChatController::Message*>(&chat.GetMessage(i)))
                if (message->text == text) return true;
        return false;
    });
    game.Pass(0.5f);
}

void PlayHead(Game& game) {
    ui::OpenClansWindow();
    game.Tap("CreateButton");
    game.Type("NameTyped", Title);
    game.Tap("Kind/Right");
    game.Shoot("founds");
    game.Tap("Create");
    AwaitClan(game);
    game.Await([] { return Hand::Find("Accept") != nullptr; });
    game.Shoot("is asked");
    game.Tap("Accept");
    AwaitText(game, "Hello there");
    game.Type("ChatPage/Typed", "Welcome. come in");
    game.Tap("ChatPage/Send");
    // The small letter typed after the full stop comes back as a capital, and both players wait
    // for that form.
    AwaitText(game, "Welcome. Come in");
    game.Shoot("talks");
    game.Tap("Help");
    game.Pass(1);
    game.Shoot("helps");
    game.Pass(1);
}

void PlayFriend(Game& game) {
    ui::OpenClansWindow();
    game.Tap("Out/FindButton");
    game.Type("FindPage/Typed", "two cats");
    // The clan may not be founded yet, so the search is repeated, with three seconds for each
    // answer. Looking for the button first spares a search once it is there.
    game.Await([&] {
        if (Hand::Find("FindPage/Join")) return true;
        game.hand.Tap("Find");
        game.Pass(3);
        return false;
    });
    game.Shoot("finds it");
    game.Tap("FindPage/Join");
    game.Tap("ClanInfoWindow/Join");
    game.Pass(1);
    game.Shoot("has asked");
    game.Tap("AlertWindow/Ok");
    AwaitClan(game);
    game.Shoot("is let in");
    game.Type("ChatPage/Typed", "Hello there");
    game.Tap("ChatPage/Send");
    AwaitText(game, "Welcome. Come in");
    game.Await([] { return Hand::Find("CanAsk") != nullptr; });
    game.Tap("Ask");
    game.Pass(1);
    game.Shoot("asks for lives");
    game.AwaitLife();
    ui::OpenPostWindow(false);
    game.Pass(2);
    game.Shoot("got one");
}

// Nobody else comes to this clan. Time goes faster here, for who has just joined has to wait.
void Prepare(devserver::World& world) {
    for (devserver::Player& player : world.players)
        if (!world.ClanOf(player.uid)) player.isBot = false;
}

}  // namespace

void PlayInOneClan(const std::filesystem::path& folder, const OnStage& onStage, const char* language) {
    // At pace 20 a minute on the server takes three seconds.
    Play({.first = {"head", PlayHead}, .second = {"friend", PlayFriend}, .pace = 20, .prepare = Prepare}, folder,
         onStage, language);
}

}  // namespace together

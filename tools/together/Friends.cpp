/*
 * Plays a friendship from the invitation to its end, with PlayFinder and PlayFound in games of
 * their own. They keep in step only through the server: the finder waits for the other's name in
 * the ranking, the found one for a friend and then for a life by mail, and the finder at last for
 * an empty list of friends. A step left out on one side therefore makes the other wait in vain.
 */
#include <algorithm>

#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/LiveController.h"
#include "server/World.h"
#include "together/TwoPlayers.h"

namespace together {

namespace {

using engine::Hand;
using Rankings = Game::Rankings;
using Board = Rankings::Board;

// Both the roles' names and the nicknames; the finder looks up the other by the latter.
constexpr const char *Finder = "Rosa", *Friend = "Otto";

// Sets the name in the player's data and marks it as chosen, without the window for it.
// AwaitExchange has to follow before others can see it.
void TakeName(const char* name) {
    auto& player = *game::player::Player::Instance();
    player.GetData().meData.me.nickname = name;
    player.GetData().meData.me.nickNameIsSet = true;
    player.SaveData();
}

// Waits for the first row, so it is only for a tab that has at least one entry. That is why
// PlayFinder just taps "Best" once the friend has gone.
void ShowRanking(Game& game, const char* tab) {
    game.Tap(std::string("TopPanel/") + tab);
    game.Await([] { return Hand::Find("TopPanel/List/Name") != nullptr; });
    game.Pass(1);
}

void LookAtOne(Game& game, const std::string& window, const char* title) {
    game.Tap("TopPanel/List/Name");
    game.Await([&] { return Hand::Find(window) != nullptr; });
    game.Pass(1);
    game.Shoot(title);
    game.Tap(window + "/Close");
    // The list is tapped again next, so the window above it has to be gone.
    game.Await([&] { return Hand::Find(window) == nullptr; });
}

// The server says who is an admin from the second start on.
void BecomeAdmin(Game& game) {
    game.game.TryReloadGame({});
    // The old game goes on for a while after the call. ReachMap might take its map for that of the
    // new one.
    game.stage.RunUntil([&] { return !game.game.IsPlaying(); });
    game.ReachMap();
}

void SendLife(Game& game, const std::string& number) {
    game.Tap("DevTools/Open");
    game.Tap("Tree/Player");
    game.Tap("Tree/SendMail");
    game.Type("SendMail_hud/Platform id", number.c_str());
    game.Shoot("sends a life");
    game.Tap("SendMail_hud/Lives");
}

void PlayFinder(Game& game) {
    TakeName(Finder);
    game.AwaitExchange();
    game.Tap("Best");
    ShowRanking(game, "Players");
    LookAtOne(game, "OtherPlayerProfileWindow", "a player");
    ShowRanking(game, "Clans");
    game.Shoot("teams");
    LookAtOne(game, "ClanInfoWindow", "a team");
    std::string number;  // friends tell each other theirs
    // The test also stores what it finds: `number` stays empty until the friend has entered the
    // ranking, and is then the id to be typed into the invitation and the mail.
    game.AwaitRanking(Board::PlayersWorld, [&](const auto& players) {
        const auto found = std::ranges::find(players, Friend, &Rankings::Entry::name);
        if (found != players.end()) number = std::to_string(found->id);
        return !number.empty();
    });
    game.Tap("TopPanel/Friends");
    game.Tap("TopPanel/Invite");
    game.Type("FriendInviteWindow/Typed", number.c_str());
    game.Tap("FriendInviteWindow/Find");
    game.Await([] { return Hand::Find("FriendInviteWindow/Invite") != nullptr; });
    game.Shoot("finds somebody");
    game.Tap("FriendInviteWindow/Invite");
    game.Tap("AlertWindow/Ok");
    game.Tap("FriendInviteWindow/Close");
    ShowRanking(game, "Friends");
    game.Shoot("has a friend");
    LookAtOne(game, "OtherPlayerProfileWindow", "the friend");
    BecomeAdmin(game);
    // After the restart the friends have to be fetched anew. This also makes sure that there is
    // one before the life is sent.
    game.AwaitRanking(Board::Friends, [](const auto& friends) { return !friends.empty(); });
    SendLife(game, number);
    // Ends when the other player has taken the life and removed this one.
    game.AwaitRanking(Board::Friends, [](const auto& friends) { return friends.empty(); });
    game.Tap("Best");
    game.Pass(1);
    game.Shoot("is alone again");
    if (Hand::Find("TopPanel/Remove")) throw std::runtime_error("a friend who has gone is still there");
}

void PlayFound(Game& game) {
    // The second player holds the phone sideways, hence the PostPanelHorizontal below.
    game.stage.window.SetSize(960, 540);
    TakeName(Friend);
    game::player::LiveController& lives = *game::player::Player::Instance()->Lives();
    // Makes room for the life that comes later and is counted below.
    lives.ChangeLiveDatas(-2);
    game.AwaitExchange();
    game.AwaitRanking(Board::Friends, [](const auto& friends) { return !friends.empty(); });
    game.Tap("Best");
    ShowRanking(game, "Friends");
    game.Shoot("has a friend");
    game.Tap("TopPanel/Frame/Close");
    game.AwaitLife();
    game.Tap("PostPanelHorizontal/Button");
    game.Await([] { return Hand::Find("PostWindow/Take") != nullptr; });
    game.Pass(1);
    game.Shoot("has mail");
    // Read right before the life is taken, so that the comparison is about this one alone: 3
    // before have to be 4 after.
    const int before = lives.Count();
    game.Tap("PostWindow/Take");
    game.Await([] { return Hand::Find("PostWindow") == nullptr; });
    game.Pass(1);
    game.Shoot("has taken the life");
    if (lives.Count() != before + 1) throw std::runtime_error("the life hasn't come");
    game.Tap("Best");
    ShowRanking(game, "Friends");
    game.Tap("TopPanel/Remove");
    game.Pass(1);
    game.Shoot("ends it");
    game.Tap("ConfirmWindow/Confirm");
    game.Await([] { return Hand::Find("TopPanel/Remove") == nullptr; });
    game.Pass(1);
    // ShootBoth ends the album at this very title, and the second process doesn't write its sheet
    // otherwise.
    game.Shoot("is alone");
}

}  // namespace

// The server is changed before either game knows its address. Even so the finder has to start
// twice to be an admin.
void BecomeFriends(const std::filesystem::path& folder, const OnStage& onStage, const char* language) {
    Play({.first = {Finder, PlayFinder},
          .second = {Friend, PlayFound},
          .prepare = [](devserver::World& world) { world.isEverybodyAdmin = true; }},
         folder, onStage, language);
}

}  // namespace together

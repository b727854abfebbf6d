// A player alone among those who fill the server's world: they talk, ask for lives and help; and they come to a team
// that the player has founded.

#include "Places.h"
#include "Shots.h"
#include "engine/Course.h"
#include "game/meta/clans/ClanController.h"
#include "game/player/Player.h"
#include "online/OnlineGame.h"
#include "server/World.h"
#include "ui/windows/clans/ClansWindow.h"

namespace {

using engine::Hand;
using game::meta::ClanChatController;
using game::meta::ClanController;

// Time goes faster here, for neighbours do something by the minute.
engine::Course FastCourse() { return {.begin = engine::DeviceUtcMilliseconds(), .pace = 30}; }

class Guest final : public HiddenGame {
public:
    // The map has to be reached before the player is asked for. The level is then set twice, in
    // the game and in the server's world, so that both sides agree on 20.
    Guest(const std::filesystem::path& folder, const shots::Screen& screen, devserver::Server& server)
        : HiddenGame(folder / shots::User / "zembrel", server,
                     {.width = screen.width, .height = screen.height, .language = shots::Language()}),
          _album(folder, "neighbours-" + screen.name) {
        ReachMap();
        game::player::Player& player = *game::player::Player::Instance();
        player.SetLevel(20, 2);
        server.Change([&](auto& world) { world.Find(static_cast<int>(player.Settings().Id()))->level = 20; });
        ui::OpenClansWindow();
    }
    // The limit is far longer than the 20 to 60 of other groups, because what is awaited is up to
    // the neighbours and not to the hand.
    void Await(const std::function<bool()>& happened) { hand.WaitUntil(happened, 300); }
    // Waits for the button itself, so the calls below can follow each other without waits of their
    // own, even where a tap opens another page.
    void Tap(const char* name) {
        Await([name] { return Hand::Find(name) != nullptr; });
        hand.Wait(0.5f);
        hand.Tap(name);
        hand.Wait(0.7f);
    }
    void Shoot(const char* title) {
        hand.Wait(0.7f);
        _album.Shoot(stage, title);
    }

    // Has to run first: it leaves the player in a team of others, and that is the team FoundOwn
    // begins by leaving.
    void JoinOthers() {
        Tap("ClansPage/0/Join");
        Tap("ClanInfoWindow/Join");
        // Five messages at least, and the chat page on screen, so that the first picture shows a
        // conversation and not an empty page.
        Await([] { return Chat().MessageCount() > 4 && Hand::Find("ChatPage"); });
        Shoot("they talk and ask");
        Tap("ChatPage/Help");
        Shoot("is helped");
        Tap("CanAsk");
        Await([] { return CountHelpers() > 0; });
        Shoot("they help");
        // Counted after the picture of the helpers, so only something said later ends the wait.
        const int before = CountTexts();
        Await([before] { return CountTexts() > before; });
        Shoot("they go on talking");
    }
    // Starts inside the team that JoinOthers has entered. Whoever knocks comes from the server's
    // side, so each step waits for its effect before the picture.
    void FoundOwn() {
        Tap("In/TeamButton");
        Tap("Leave");
        Tap("ConfirmWindow/Confirm");
        Tap("CreateButton");
        Tap("NameTyped");
        // Goes into the field that the tap before it has chosen.
        hand.Type("One Cat");
        Tap("Kind/Right");
        Tap("CreatePage/Create");
        Await([] { return Hand::Find("Accept") != nullptr; });
        Shoot("one knocks");
        Tap("Accept");
        // The founder is a member too, so a size of 2 means that the one who knocked is in.
        Await([] { return ClanController::Instance()->CurrentClan()->members.size() > 1; });
        Shoot("and is let in");
        Tap("Refuse");
        // Gone once nobody is left to be refused. Without this wait the picture could still show
        // the question.
        Await([] { return !Hand::Find("Refuse"); });
        Shoot("another isn't");
        Await([] { return Hand::Find("ChatPage/Help") != nullptr; });
        Shoot("who has come asks");
    }

private:
    static const ClanChatController& Chat() { return ClanController::Instance()->Chat(); }
    // Counts messages of the type "text" only, so a new request for lives or help doesn't pass for
    // talk.
    static int CountTexts() {
        return static_cast<int>(std::ranges::count(ClanController::Instance()->CurrentClan()->messages, "text",
                                                   &ClanChatController::Message::type));
    }
    // Adds up the helpers of the player's own requests. Two requests with one and two helpers give
    // 3, and what others have asked for is passed over.
    static size_t CountHelpers() {
        size_t count = 0;
        for (const auto& request : ClanController::Instance()->CurrentClan()->helpRequests.list)
            if (ClanController::IsPlayer(request.userId)) count += request.helpedUids.size();
        return count;
    }

    shots::Album _album;
};

const shots::Group neighbours{"neighbours", "", [](const auto& folder, const auto&) {
                                  // Comes before the server is made, for the server is given the
                                  // current course and has to run at the same pace as the game.
                                  engine::SetCourse(FastCourse());
                                  for (const shots::Screen& screen : shots::Screens) {
                                      // The server's accounts lie in this folder too, so each
                                      // screen starts with a new world as well as a new player.
                                      std::filesystem::remove_all(folder / shots::User);
                                      devserver::Server server({.content = BuildDir() + "/content",
                                                                .accounts = folder / shots::User / "server",
                                                                .course = engine::CurrentCourse()});
                                      // Declared after the server, so it goes first and never
                                      // outlives the server it talks to.
                                      Guest guest(folder, screen, server);
                                      guest.JoinOthers();
                                      guest.FoundOwn();
                                  }
                              }};

}  // namespace

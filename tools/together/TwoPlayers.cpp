#include "together/TwoPlayers.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <thread>

#include "Places.h"
#include "app/session/Session.h"
#include "base/File.h"
#include "engine/Hand.h"
#include "game/map/IMapGame.h"
#include "game/meta/clans/ClanController.h"
#include "game/meta/mail/MailController.h"
#include "game/player/Player.h"
#include "server/Server.h"
#include "server/World.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/clans/ClansWindow.h"
#include "ui/windows/social/PostWindow.h"

namespace together {

namespace {

using engine::Hand;
using game::meta::ClanController;

constexpr const char* Title = "Two Cats";
constexpr float Patience = 120;  // seconds of the game's own time

struct Address {
    std::string host;
    std::filesystem::path certificate;
};

class Game {
public:
    Game(const std::filesystem::path& folder, std::string name, const Address& server, const OnStage& onStage)
        : _name(std::move(name)),
          _onStage(onStage),
          _game({.content = BuildDir() + "/content",
                 .user = folder / _name,
                 .silent = true,
                 .locale = "en",
                 .server = server.host,
                 .trusted = server.certificate},
                {.playsAtOnce = true}) {
        _stage.RunUntil([] {
            const auto* map = game::map::IMapGame::Instance();
            return map && map->IsMapBeingPlayed();
        });
        game::player::Player::Instance()->SetLevel(20, 2);
        ui::WindowManager::Instance()->CloseAllWindows(true);  // a first day's gifts
        ui::OpenClansWindow();
        Pass(2);
    }

    void Pass(float seconds) { hand.Wait(seconds); }
    void Await(const std::function<bool()>& happened) { hand.WaitUntil(happened, Patience); }
    void AwaitClan() {
        Await([] { return ClanController::Instance()->InClan() && Hand::Find("ChatPage"); });
        Pass(1);
    }
    void Tap(const char* name) {
        Await([name] { return Hand::Find(name) != nullptr; });
        Pass(0.5f);
        hand.Tap(name);
        Pass(0.5f);
    }
    void Type(const char* field, const char* text) {
        Tap(field);
        hand.Type(text);
        Pass(0.2f);
    }
    void AwaitText(const char* text) {
        Await([text] {
            const auto& chat = ClanController::Instance()->Chat();
            for (int i = 0; i < chat.MessageCount(); ++i)
                if (auto* message = dynamic_cast<const game::meta::ClanChatController::Message*>(&chat.GetMessage(i)))
                    if (message->text == text) return true;
            return false;
        });
        Pass(0.5f);
    }
    void Shoot(const char* title) { _onStage(_name, _stage, title); }

private:
    std::string _name;
    const OnStage& _onStage;
    engine::Stage _stage{{.width = 540, .height = 960, .hidden = true}};

public:
    Hand hand{_stage};

private:
    app::Session _game;
};

void PlayHead(const std::filesystem::path& folder, const Address& server, const OnStage& onStage) {
    Game game(folder, "head", server, onStage);
    game.Tap("CreateButton");
    game.Type("NameTyped", Title);
    game.Tap("Kind/Right");
    game.Shoot("founds");
    game.Tap("Create");
    game.AwaitClan();
    game.Await([] { return Hand::Find("Accept") != nullptr; });
    game.Shoot("is asked");
    game.Tap("Accept");
    game.AwaitText("Hello there");
    game.Type("ChatPage/Typed", "Welcome. come in");
    game.Tap("ChatPage/Send");
    game.AwaitText("Welcome. Come in");
    game.Shoot("talks");
    game.Tap("Help");
    game.Pass(1);
    game.Shoot("helps");
    game.Pass(1);
}

bool HasLife() {
    static bool isAsked = false;
    auto& mails = *game::meta::MailController::Instance();
    if (!std::exchange(isAsked, true)) mails.GetMail([] { isAsked = false; });
    return mails.HasLivesMails();
}

void PlayFriend(const std::filesystem::path& folder, const Address& server, const OnStage& onStage) {
    Game game(folder, "friend", server, onStage);
    game.Tap("Out/FindButton");
    game.Type("FindPage/Typed", "two cats");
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
    game.AwaitClan();
    game.Shoot("is let in");
    game.Type("ChatPage/Typed", "Hello there");
    game.Tap("ChatPage/Send");
    game.AwaitText("Welcome. Come in");
    game.Await([] { return Hand::Find("CanAsk") != nullptr; });
    game.Tap("Ask");
    game.Pass(1);
    game.Shoot("asks for lives");
    game.Await([] { return HasLife(); });
    ui::OpenPostWindow(false);
    game.Pass(2);
    game.Shoot("got one");
}

// Nobody else comes to this clan. Time goes faster here, for who has just joined has to wait.
void Prepare(devserver::World& world) {
    for (devserver::Player& player : world.players)
        if (!world.ClanOf(player.uid)) player.isBot = false;
}

int PlayAlone(const std::function<void()>& play) {
    try {
        play();
        return 0;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "the friend: %s\n", failure.what());
        return 1;
    }
}

}  // namespace

void PlayInOneClan(const std::filesystem::path& folder, const OnStage& onStage) {
    std::filesystem::create_directories(folder);
    int way[2];
    if (pipe(way) != 0) throw std::runtime_error("no pipe");
    const pid_t other = fork();
    if (other < 0) throw std::runtime_error("no second process");
    if (other == 0) {
        close(way[1]);
        char host[64] = {};
        if (read(way[0], host, sizeof host - 1) <= 0) _exit(1);
        _exit(PlayAlone([&] { PlayFriend(folder, {host, folder / "server/certificate.pem"}, onStage); }));
    }
    close(way[0]);
    constexpr int Pace = 20;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    devserver::Server server(
        {.content = BuildDir() + "/content",
         .accounts = folder / "server",
         .course = {.begin = std::chrono::duration_cast<std::chrono::milliseconds>(now).count(), .pace = Pace}});
    server.Change(Prepare);
    const bool isTold = write(way[1], server.Host().data(), server.Host().size()) > 0;
    close(way[1]);
    const int failed = PlayAlone([&] { PlayHead(folder, {server.Host(), server.Certificate()}, onStage); });
    int status = 0;
    waitpid(other, &status, 0);
    if (!isTold || failed || status != 0) throw std::runtime_error("two players didn't come to the end");
}

}  // namespace together

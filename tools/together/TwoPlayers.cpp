#include "together/TwoPlayers.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <thread>

#include "Places.h"
#include "game/meta/clans/ClanController.h"
#include "game/meta/mail/MailController.h"
#include "game/player/Player.h"
#include "online/OnlineGame.h"
#include "server/World.h"
#include "ui/windows/clans/ClansWindow.h"
#include "ui/windows/social/PostWindow.h"

namespace together {

namespace {

using engine::Hand;
using game::meta::ClanController;

constexpr const char* Title = "Two Cats";
constexpr float Patience = 120;  // seconds of the game's own time

class Person final : public HiddenGame {
public:
    Person(const std::filesystem::path& folder, const std::string& name, const ServerAddress& server,
           const OnStage& onStage)
        : HiddenGame(folder / name, server, {}), _name(name), _onStage(onStage) {
        ReachMap();
        game::player::Player::Instance()->SetLevel(20, 2);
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
    void Shoot(const char* title) { _onStage(_name, stage, title); }

private:
    std::string _name;
    const OnStage& _onStage;
};

void PlayHead(const std::filesystem::path& folder, const ServerAddress& server, const OnStage& onStage) {
    Person person(folder, "head", server, onStage);
    person.Tap("CreateButton");
    person.Type("NameTyped", Title);
    person.Tap("Kind/Right");
    person.Shoot("founds");
    person.Tap("Create");
    person.AwaitClan();
    person.Await([] { return Hand::Find("Accept") != nullptr; });
    person.Shoot("is asked");
    person.Tap("Accept");
    person.AwaitText("Hello there");
    person.Type("ChatPage/Typed", "Welcome. come in");
    person.Tap("ChatPage/Send");
    person.AwaitText("Welcome. Come in");
    person.Shoot("talks");
    person.Tap("Help");
    person.Pass(1);
    person.Shoot("helps");
    person.Pass(1);
}

bool HasLife() {
    static bool isAsked = false;
    auto& mails = *game::meta::MailController::Instance();
    if (!std::exchange(isAsked, true)) mails.GetMail([] { isAsked = false; });
    return mails.HasLivesMails();
}

void PlayFriend(const std::filesystem::path& folder, const ServerAddress& server, const OnStage& onStage) {
    Person person(folder, "friend", server, onStage);
    person.Tap("Out/FindButton");
    person.Type("FindPage/Typed", "two cats");
    person.Await([&] {
        if (Hand::Find("FindPage/Join")) return true;
        person.hand.Tap("Find");
        person.Pass(3);
        return false;
    });
    person.Shoot("finds it");
    person.Tap("FindPage/Join");
    person.Tap("ClanInfoWindow/Join");
    person.Pass(1);
    person.Shoot("has asked");
    person.Tap("AlertWindow/Ok");
    person.AwaitClan();
    person.Shoot("is let in");
    person.Type("ChatPage/Typed", "Hello there");
    person.Tap("ChatPage/Send");
    person.AwaitText("Welcome. Come in");
    person.Await([] { return Hand::Find("CanAsk") != nullptr; });
    person.Tap("Ask");
    person.Pass(1);
    person.Shoot("asks for lives");
    person.Await([] { return HasLife(); });
    ui::OpenPostWindow(false);
    person.Pass(2);
    person.Shoot("got one");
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
    const int failed = PlayAlone([&] { PlayHead(folder, server, onStage); });
    int status = 0;
    waitpid(other, &status, 0);
    if (!isTold || failed || status != 0) throw std::runtime_error("two players didn't come to the end");
}

}  // namespace together

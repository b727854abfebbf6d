/*
 * Runs a server and two games against it, each in a process of its own, and gives a role the means
 * to play: taps that wait for their target, and waits for what the server brings. `Play` forks
 * first, starts the server in the parent and sends its address to the child through a pipe; then
 * PlayAlone runs one role on each side. A role that throws becomes an exit code, from which `Play`
 * makes a single exception at the end. The waits all go through `Await` and share its limit.
 */
#include "together/Game.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>

#include "Places.h"
#include "engine/canvas/Label.h"
#include "engine/scene/World.h"
#include "game/meta/mail/MailController.h"
#include "game/player/Player.h"
#include "server/Server.h"

namespace together {

using engine::Hand;

static constexpr float Patience = 120;  // seconds of the game's own time

// ---- One player

Game::Game(const Seat& seat)
    : HiddenGame(seat.folder / seat.player, {seat.host, seat.folder / "server/certificate.pem"},
                 {.language = seat.language, .answers = {.store = "pay"}}),
      _seat(seat) {
    // A role therefore begins on the map, with its level already set.
    ReachMap();
    ::game::player::Player::Instance()->SetLevel(20, 2);
}

void Game::Await(const std::function<bool()>& happened) { hand.WaitUntil(happened, Patience); }

// In big steps, as it takes half a minute.
void Game::AwaitExchange() {
    const auto& settings = ::game::player::Player::Instance()->Settings();
    Await([&] {
        // The test itself moves the game on by a second each time it finds something unsent, and
        // then looks again.
        if (settings.IsDirty()) stage.Run(1);
        return !settings.IsDirty();
    });
}

void Game::AwaitLife() {
    const auto isAsked = std::make_shared<bool>(false);  // an answer may come when nobody waits any more
    Await([&] {
        auto& mails = *::game::meta::MailController::Instance();
        // `exchange` gives back the old value and sets the flag, so only the first round asks. The
        // rounds after it just look, until the answer clears the flag and the next one asks again:
        // never two requests at once.
        if (!std::exchange(*isAsked, true)) mails.GetMail([isAsked] { *isAsked = false; });
        return mails.HasLivesMails();
    });
}

void Game::AwaitRanking(Rankings::Board board, const std::function<bool(const std::vector<Rankings::Entry>&)>& isSo) {
    const auto isAsked = std::make_shared<bool>(false);
    Await([&] {
        Rankings& rankings = *Rankings::Instance();
        const auto onDone = [isAsked] { *isAsked = false; };
        if (!std::exchange(*isAsked, true)) rankings.Get(board, onDone, true);
        // Looks at the entries in every round, even before the first answer, so `isSo` has to cope
        // with an empty or an old list.
        return isSo(rankings.Entries(board));
    });
}

void Game::Tap(const std::string& name) {
    Await([&] { return Hand::Find(name) != nullptr; });
    Pass(0.5f);
    hand.Tap(name);
    Pass(0.5f);
}

void Game::TapText(const std::string& shown) {
    const engine::Label* found = nullptr;
    Await([&] {
        // Of several running labels with this text the last one wins. The label is pressed by its
        // place, since only its text is known.
        for (const engine::Label* label : engine::World::Root().GetAllInChildren<engine::Label>())
            if (label->IsRunning() && label->Text() == shown) found = label;
        return found != nullptr;
    });
    hand.PressAt(Hand::PlaceOf(found->object));
    hand.Release();
    Pass(0.5f);
}

void Game::Type(const char* field, const char* text) {
    Tap(field);
    hand.Type(text);
    Pass(0.2f);
}

// ---- Both

static int PlayAlone(const Role& role, const Game::Seat& seat) {
    // Nothing that a role throws gets out of here, so the parent still comes to wait for the
    // child, and the child to its `_exit`.
    try {
        Game game(seat);
        role.play(game);
        return 0;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s: %s\n", role.player, failure.what());
        return 1;
    }
}

void Play(const Meeting& meeting, const std::filesystem::path& folder, const OnStage& onStage, const char* language) {
    std::filesystem::create_directories(folder);
    int way[2];
    if (pipe(way) != 0) throw std::runtime_error("no pipe");
    // Before the server is started, so that the child has no copy of it. The address isn't known
    // yet at this point, hence the pipe.
    const pid_t other = fork();
    if (other < 0) throw std::runtime_error("no second process");
    if (other == 0) {
        // With its own writing end open the child would never see the pipe end, and would wait
        // forever if the parent gave up before writing.
        close(way[1]);
        char host[64] = {};
        // Reads one less than there is room for; the zeros it was filled with end the text.
        // Nothing read means that the parent has gone.
        if (read(way[0], host, sizeof host - 1) <= 0) _exit(1);
        // Skips the destructors of everything the callers hold, so whatever has to be written must
        // be written by the end of the role.
        _exit(PlayAlone(meeting.second, {meeting.second.player, folder, host, language, onStage}));
    }
    close(way[0]);
    devserver::Server server({.content = BuildDir() + "/content",
                              .accounts = folder / "server",
                              .course = {.begin = engine::DeviceUtcMilliseconds(), .pace = meeting.pace}});
    // Done before the address is sent, so no game can meet the server unprepared.
    if (meeting.prepare) server.Change(meeting.prepare);
    const bool isTold = write(way[1], server.Host().data(), server.Host().size()) > 0;
    close(way[1]);
    const int failed = PlayAlone(meeting.first, {meeting.first.player, folder, server.Host(), language, onStage});
    int status = 0;
    // Waits even if the first player has failed: the server has to outlive both games, and the
    // child would be left over otherwise.
    waitpid(other, &status, 0);
    if (!isTold || failed || status != 0) throw std::runtime_error("two players didn't come to the end");
}

}  // namespace together

// The game server for developers; with --run it lasts as long as the games that play with it.
#include <fmt/core.h>
#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <optional>
#include <thread>

#include "Places.h"
#include "TimeText.h"
#include "base/Text.h"
#include "server/Faults.h"
#include "server/Meeting.h"
#include "server/Server.h"

// Ends with the heading "faults", under which main prints FaultsHelp.
static constexpr const char* Help = R"(server [OPTION ...] [--run GAME [ARGUMENT ...]]

Prints a line for each request. Its players are kept from one run to the next; without their folder all begin anew.

  --port N            listens at this port instead of any that is free
  --accounts FOLDER   keeps the players there, instead of in ~/.local/share/zembrel-server
  --content FOLDER    offers this packed content, instead of that beside the game
  --fault WHAT=HOW    spoils the next answer to a method, or the next file whose name begins like that; "*": any.
                      With ",always" behind it all of them: --fault sync.setData=lost,always
  --admin             calls everybody an admin: the game has its developers' tools from the second start on
  --run GAME          starts it with the address of this server, and ends with it. If a server runs for that folder
                      already, the game joins it, and the server waits for it

with --run
  --as NAME           starts the game as another player, whose game is kept in a folder of its own
  --ahead TIME        shows the game as it will be in that time: 30m, 6h, 1d
  --pace TIME         lets so much time pass in each second. This and --ahead play with copies of the players
  --offline           starts the game without any server

faults
)";

namespace {

using Folder = std::filesystem::path;
using Strings = std::vector<std::string>;

// Without --run, game stays empty, and there is only a server. Otherwise it holds the program and
// its own arguments.
struct Options {
    devserver::Server::Setup setup;
    std::vector<devserver::Fault> faults;
    std::string player;  // empty: the usual one
    bool isOffline = false;
    Strings game;
};

// An empty XDG_DATA_HOME counts as none; without HOME, too, the current folder takes its place.
// Run changes that variable later, so this must be asked before.
Folder DataFolder() {
    const char *place = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
    return place && *place ? Folder(place) : Folder(home ? home : ".") / ".local/share";
}

int64_t ReadTime(std::string_view text) {      // in seconds
    // 864,000,000 seconds, below the 2,147,483,647 of an int: --pace casts the result to one.
    constexpr int64_t Most = 10'000 * 86'400;  // 27 years: nobody needs more, and it fits into an int
    const auto seconds = SecondsOf(text);
    if (!seconds || *seconds == 0 || *seconds > Most)
        throw std::runtime_error(fmt::format("a time is written like 30m, 6h or 1d, not {}", text));
    return *seconds;
}

// The options that take one value. ReadOptions looks them up by name, and read throws if the value
// is no good.
constexpr struct {
    std::string_view name;
    void (*read)(Options& options, const std::string& value);
} AllOptions[] = {
    {"--port",
     [](Options& options, const auto& value) {
         // Read as 16 bits, so 70000 is refused. 0 is the same as no --port: any that is free.
         const auto port = text::ToNumber<uint16_t>(value);
         if (!port) throw std::runtime_error(fmt::format("{} is no port", value));
         options.setup.port = *port;
     }},
    {"--accounts", [](Options& options, const auto& value) { options.setup.accounts = value; }},
    {"--content", [](Options& options, const auto& value) { options.setup.content = value; }},
    {"--fault", [](Options& options, const auto& value) { options.faults.push_back(devserver::ReadFault(value)); }},
    {"--ahead", [](Options& options, const auto& value) { options.setup.course.ahead = ReadTime(value) * 1000; }},
    {"--pace",
     [](Options& options, const auto& value) { options.setup.course.pace = static_cast<int>(ReadTime(value)); }},
    {"--as",
     [](Options& options, const auto& value) {
         // The name becomes a folder under zembrel-players: empty, ".." or one with a slash would
         // lead to another place.
         if (value.empty() || value.starts_with('.') || value.find('/') != std::string::npos)
             throw std::runtime_error("--as wants a name that a folder can have");
         options.player = value;
     }},
};

Options ReadOptions(const Strings& arguments) {
    Options options{.setup = {.content = BuildDir() + "/content", .isSociable = true}};
    // One moment for the whole run: server and game get the same begin, or their clocks would
    // differ.
    options.setup.course.begin = engine::DeviceUtcMilliseconds();
    for (auto argument = arguments.begin(); argument != arguments.end(); ++argument) {
        if (*argument == "--offline" || *argument == "--admin") {
            (*argument == "--admin" ? options.setup.isEverybodyAdmin : options.isOffline) = true;
            continue;
        }
        // Holds for --run as well, so a game that was asked for is never empty. Below, *++argument
        // relies on it.
        if (argument + 1 == arguments.end()) throw std::runtime_error(fmt::format("{} wants a value", *argument));
        if (*argument == "--run") {
            // Everything behind --run belongs to the game: in "--port 8000 --run game --admin",
            // --admin isn't read here.
            options.game.assign(argument + 1, arguments.end());
            break;
        }
        const auto option = std::ranges::find(AllOptions, *argument, [](auto& known) { return known.name; });
        if (option == std::end(AllOptions)) throw std::runtime_error(fmt::format("what is {}?", *argument));
        option->read(options, *++argument);
    }
    if (options.isOffline && options.game.empty()) throw std::runtime_error("--offline wants --run");
    return options;
}

// ---- Folders

Folder PlayersFolder(const Folder& data, const std::string& player) {
    // The usual player lives in the data folder itself, NAME in zembrel-players/NAME below it.
    return player.empty() ? data : data / "zembrel-players" / player;
}

// What lies in a player's folder: the game, and what the stand-ins for store and social network remember of it.
constexpr const char* PlayersThings[] = {"zembrel", "zembrel-store.json", "zembrel-network"};

// Takes files and folders alike. What was there goes first, so nothing old is mixed in; if the
// source is missing, the target is missing afterwards, too.
void CopyAnew(const Folder& from, const Folder& to) {
    std::filesystem::remove_all(to);
    std::filesystem::create_directories(to.parent_path());
    if (std::filesystem::exists(from)) std::filesystem::copy(from, to, std::filesystem::copy_options::recursive);
}

// Where a game and its server keep what they know. A game in another time plays with copies: today's stay as they are.
class GameFolders {
    // Members are initialized in the order in which they stand here, and later ones are made from
    // earlier ones: _data needs _isToday and _today, player needs _data. Keep that order.
    const Folder _today = DataFolder();  // of games that are played today
    const bool _isToday, _hasOwnAccounts;
    const Folder _data, _playerToday;

public:
    // With "--as guest --ahead 1d", player is zembrel-later/zembrel-players/guest in the data
    // folder, and _playerToday, from which it is copied, is zembrel-players/guest there.
    explicit GameFolders(const Options& options)
        : _isToday(options.setup.course.IsUsual()),
          _hasOwnAccounts(!options.setup.accounts.empty()),
          _data(_isToday ? _today : _today / "zembrel-later"),
          _playerToday(PlayersFolder(_today, options.player)),
          player(PlayersFolder(_data, options.player)),
          accounts(_hasOwnAccounts ? options.setup.accounts : _data / "zembrel-server") {}

    const Folder player;    // the player's game
    const Folder accounts;  // the players that the server knows

    // Replaces the copy, with all that was played in it, by the game of today. For a game of today
    // it does nothing.
    void CopyPlayer() const {
        if (_isToday) return;
        for (const char* thing : PlayersThings) CopyAnew(_playerToday / thing, player / thing);
    }
    // To be called when nobody plays with the copies of last time any more.
    void RenewCopies() const {
        if (_isToday) return;
        std::filesystem::remove_all(_data / "zembrel-players");
        // The usual player's things lie directly in _data, outside zembrel-players, so they are
        // removed one by one.
        for (const char* last : PlayersThings) std::filesystem::remove_all(_data / last);
        if (!_hasOwnAccounts) CopyAnew(_today / "zembrel-server", accounts);
    }
};

// ---- The game

// Where that fails, as on a full disk, the game goes on.
template <class... Values>
void Say(std::FILE* out, fmt::format_string<Values...> text, Values&&... values) {
    std::fputs(fmt::format(text, std::forward<Values>(values)...).c_str(), out);
}

// Returns what the game has returned.
int RunGame(const Strings& command) {
    // These point into the strings of command, which outlive the call. posix_spawnp wants a null
    // at the end.
    std::vector<char*> arguments;
    for (const std::string& argument : command) arguments.push_back(const_cast<char*>(argument.c_str()));
    arguments.push_back(nullptr);
    pid_t game = 0;
    // It returns the error itself instead of setting errno. The game gets this environment, with
    // the XDG_DATA_HOME that Run has set.
    if (posix_spawnp(&game, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0)
        throw std::runtime_error("can't start " + command[0]);
    // A terminal sends Ctrl-C to the game and to this process. The empty handler lets this one
    // live on, to return the result and to wait for others; once the default is back, Ctrl-C ends
    // that wait.
    std::signal(SIGINT, [](int) {});  // Ctrl-C is for the game; others may go on
    int status = 0;
    waitpid(game, &status, 0);
    std::signal(SIGINT, SIG_DFL);
    // A game that ended by Ctrl-C was meant to end, so nothing is said. Any end by a signal
    // returns 1.
    if (WIFSIGNALED(status) && WTERMSIG(status) != SIGINT)
        Say(stderr, "The game was ended: {}\n", strsignal(WTERMSIG(status)));
    return WIFEXITED(status) ? WEXITSTATUS(status) : 1;
}

// Empty for the usual course, so that the game gets no such argument. With --ahead 6h the middle
// number is 21600000, as it is in milliseconds.
Strings CourseOf(const engine::Course& course) {
    if (course.IsUsual()) return {};
    return {"--course", fmt::format("{}:{}:{}", course.begin, course.ahead, course.pace)};
}

int RunWith(Strings game, const Strings& arguments) {
    game.insert(game.end(), arguments.begin(), arguments.end());
    return RunGame(game);
}

// The copy is made anew each time, so a game in another time begins with what today's game has
// reached.
int RunOffline(const Options& options, const GameFolders& folders) {
    folders.CopyPlayer();
    return RunWith(options.game, CourseOf(options.setup.course));
}

// ---- The server

using devserver::Meeting, devserver::Server;

// Stands in the invitation, but isn't for the game.
constexpr const char* HasAdmins = "--admin";

// Makes two lists: the arguments for a game, which are printed and returned, and the invitation
// for those who join, which may also have the mark for admins. Hence the copy before the mark is
// added.
Strings Invite(const Server& server, const Server::Setup& setup, Meeting& meeting) {
    Strings arguments = {"--server",  server.Host(),       "--trust", server.Certificate().string(),
                         "--support", server.SupportSite()};
    for (const std::string& argument : CourseOf(setup.course)) arguments.push_back(argument);
    Strings invitation = arguments;
    if (setup.isEverybodyAdmin) invitation.emplace_back(HasAdmins);
    meeting.Invite(invitation);
    Say(stdout, "{}\n", text::Join(arguments, " "));
    return arguments;
}

// Without a game it never returns: a signal ends the process. With one, it returns only when the
// others have left, since the caller's server ends after that.
int Serve(const Options& options, const Strings& arguments, const Meeting& meeting) {
    while (options.game.empty()) std::this_thread::sleep_for(std::chrono::hours(1));
    const int result = RunWith(options.game, arguments);
    if (meeting.HasOthers()) Say(stdout, "server: others still play; Ctrl-C ends it for them, too\n");
    meeting.WaitForOthers();
    return result;
}

// "ahead:pace" of a game's arguments: when it began doesn't matter.
std::string TimeOf(const Strings& arguments) {
    // Cuts off all before the first colon: "5000:21600000:1" gives ":21600000:1", and a usual
    // course gives "". It relies on CourseOf, which puts a value with colons behind "--course".
    const auto course = std::ranges::find(arguments, "--course");
    return course == arguments.end() ? "" : (course + 1)->substr((course + 1)->find(':'));
}

int Join(const Options& options, const Meeting& meeting) {
    // Faults are planned in the process that has the server, so one that joins can't add any; and
    // without a game it would have nothing to do.
    if (options.game.empty() || !options.faults.empty())
        throw std::runtime_error("a server runs there already: end it first");
    Strings invitation = meeting.Invitation();
    // The mark is taken out in any case, before the game gets the rest. Only a wish for admins
    // that the server lacks is refused; joining one that has them needs no --admin.
    if (std::erase(invitation, HasAdmins) == 0 && options.setup.isEverybodyAdmin)
        throw std::runtime_error("a server runs there already, without --admin: end it first");
    if (TimeOf(invitation) != TimeOf(CourseOf(options.setup.course)))
        throw std::runtime_error("a server runs there already, with another --ahead or --pace: end it first");
    Say(stdout, "joins the server that runs\n");
    return RunWith(options.game, invitation);
}

// The server for the first game that wants one; the others join it.
int RunWithServer(const Options& options, const GameFolders& folders) {
    // Stands before server, so that at the end the server is destroyed first, while the meeting
    // still lasts.
    std::optional<Meeting> meeting;
    std::optional<Server> server;
    Strings invitation;
    try {
        meeting.emplace(folders.accounts);
        // Only the first may do this, as others could be playing with these copies. It comes
        // before the server starts, which reads its players from there.
        if (meeting->IsFirst()) folders.RenewCopies();
        // A player who joins in another time may have no copy yet. One that exists is left alone,
        // since a game may be using it.
        if (!std::filesystem::exists(folders.player / "zembrel")) folders.CopyPlayer();
        if (meeting->IsFirst()) {
            Server::Setup setup = options.setup;
            setup.accounts = folders.accounts;
            server.emplace(setup, [](const std::string& line) { Say(stdout, "server: {}\n", line); });
            std::error_code none;
            // Comes after the server has started, which creates the folder. If it fails, that is
            // ignored; a folder given with --accounts keeps its permissions.
            if (options.setup.accounts.empty())  // the usual folder, with each player's login
                std::filesystem::permissions(setup.accounts, std::filesystem::perms::owner_all, none);
            for (const devserver::Fault& fault : options.faults) server->Plan(fault);
            // Before the invitation: if today's player has no game yet, there was nothing to copy,
            // and without this folder a second game of that player would copy again, over the one
            // that runs.
            std::filesystem::create_directories(folders.player / "zembrel");
            invitation = Invite(*server, setup, *meeting);
        }
    } catch (const std::exception& why) {
        // Without a game there is nothing to go on with, so main reports it and returns 1. What
        // Join throws comes after this block and ends the run even with a game.
        if (options.game.empty()) throw;
        Say(stderr, "There is no game server ({}): the game goes on without one.\n", why.what());
        return RunOffline(options, folders);
    }
    return server ? Serve(options, invitation, *meeting) : Join(options, *meeting);
}

int Run(const Options& options) {
    const GameFolders folders(options);
    // Must follow the line above: GameFolders reads this variable to find today's folders. From
    // here on it leads to the player's own folder, and the game inherits it.
    setenv("XDG_DATA_HOME", folders.player.c_str(), true);
    return options.isOffline ? RunOffline(options, folders) : RunWithServer(options, folders);
}

}  // namespace

int main(int count, char** arguments) {
    const Strings all(arguments + 1, arguments + count);
    // Only if it stands alone; otherwise ReadOptions gets it, or the game behind --run.
    if (count == 2 && all[0] == "--help") {
        fmt::print("{}{}", Help, devserver::FaultsHelp());
        return 0;
    }
    std::setvbuf(stdout, nullptr, _IOLBF, 0);  // a line at a time into files too
    try {
        return Run(ReadOptions(all));
    } catch (const std::exception& failure) {
        Say(stderr, "{}\n", failure.what());
        return 1;
    }
}

// The game server for developers; with --run it lasts as long as the game that it starts.
#include <fmt/core.h>
#include <spawn.h>
#include <sys/wait.h>

#include <cstdio>
#include <cstdlib>
#include <thread>
#include <vector>

#include "base/Text.h"
#include "server/Faults.h"
#include "server/Server.h"

static constexpr const char* Help = R"(server [OPTION ...] [--run GAME [ARGUMENT ...]]

Prints a line for each request. Its players are kept from one run to the next; without their folder all begin anew.

  --port N            instead of any that is free
  --accounts FOLDER   instead of ~/.local/share/zembrel-server
  --content FOLDER    packed, instead of what is there beside the game
  --fault WHAT=HOW    spoils the next answer to a method, or the next file whose name begins like that; "*": any.
                      With ",always" behind it all of them: --fault sync.setData=lost,always
  --run GAME          starts it with the address of this server, and ends with it

faults
)";

namespace {

struct Options {
    devserver::Server::Places places;
    std::vector<devserver::Fault> faults;
    std::vector<std::string> game;
};

std::filesystem::path DefaultAccounts() {
    const char *place = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
    const std::filesystem::path data =
        place && *place ? place : std::filesystem::path(home ? home : ".") / ".local/share";
    return data / "zembrel-server";
}

Options ReadOptions(const std::vector<std::string>& arguments) {
    Options options{.places = {.content = BUILD_DIR "/content", .accounts = DefaultAccounts()}};
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& option = arguments[i];
        if (i + 1 == arguments.size()) throw std::runtime_error(fmt::format("{} wants a value", option));
        const std::string& value = arguments[++i];
        if (option == "--run") {
            options.game.assign(arguments.begin() + static_cast<std::ptrdiff_t>(i), arguments.end());
            break;
        }
        if (option == "--port")
            options.places.port = text::ToNumber<int>(value).value_or(0);
        else if (option == "--accounts")
            options.places.accounts = value;
        else if (option == "--content")
            options.places.content = value;
        else if (option == "--fault")
            options.faults.push_back(devserver::ReadFault(value));
        else
            throw std::runtime_error(fmt::format("what is {}?", option));
    }
    return options;
}

// Returns what the game has returned.
int RunGame(std::vector<std::string> command) {
    std::vector<char*> arguments;
    for (std::string& argument : command) arguments.push_back(argument.data());
    arguments.push_back(nullptr);
    pid_t game = 0;
    if (posix_spawnp(&game, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0)
        throw std::runtime_error("can't start " + command[0]);
    int status = 0;
    waitpid(game, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : 1;
}

int Serve(const Options& options) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);  // a line at a time into files too
    devserver::Server server(options.places, [](const std::string& line) { fmt::print("server: {}\n", line); });
    for (const devserver::Fault& fault : options.faults) server.Plan(fault);
    std::vector<std::string> game = options.game;
    fmt::print("--server {} --trust {}\n", server.Host(), server.Certificate().string());
    while (game.empty()) std::this_thread::sleep_for(std::chrono::hours(1));
    for (const std::string& argument :
         {std::string("--server"), server.Host(), std::string("--trust"), server.Certificate().string()})
        game.push_back(argument);
    return RunGame(game);
}

}  // namespace

int main(int count, char** arguments) {
    const std::vector<std::string> all(arguments + 1, arguments + count);
    if (count == 2 && all[0] == "--help") {
        fmt::print("{}{}", Help, devserver::FaultsHelp());
        return 0;
    }
    try {
        return Serve(ReadOptions(all));
    } catch (const std::exception& failure) {
        fmt::print(stderr, "{}\n", failure.what());
        return 1;
    }
}

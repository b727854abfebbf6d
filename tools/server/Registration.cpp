/*
 * Keeps games that share a folder from registering a player each: the constructor takes an
 * exclusive lock on a file there and leaves it to a thread, which lets go once the settings name a
 * player.
 */
#include "server/Registration.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <chrono>
#include <fstream>

namespace devserver {

static bool HasPlayer(const std::filesystem::path& folder) {
    std::ifstream file(folder / "zembrel/settings/PlayerSettings.txt");
    const std::string settings(std::istreambuf_iterator<char>(file), {});
    return !settings.empty() && settings.find(R"("pid":"")") == settings.npos;
}

Registration::Registration(const std::filesystem::path& folder) {
    if (HasPlayer(folder)) return;
    std::error_code failure;
    std::filesystem::create_directories(folder, failure);
    const int lock = open((folder / "zembrel.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (lock < 0) return;  // nor can the player be kept there
    flock(lock, LOCK_EX);
    // The lock belongs to the open descriptor, so closing it lets a waiting game in. Destroying
    // _watching requests the stop.
    _watching = std::jthread([folder, lock](const std::stop_token& hasEnded) {
        constexpr int Tries = 600;  // a minute: perhaps the server doesn't answer
        for (int i = 0; i < Tries && !hasEnded.stop_requested() && !HasPlayer(folder); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        close(lock);
    });
}

}  // namespace devserver

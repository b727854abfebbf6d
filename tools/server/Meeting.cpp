/*
 * Lets the programs that use one folder agree on a single server, by locks on two files beside it.
 * The constructor tries in turn to begin and to join: the first program locks .lock for itself and
 * later writes its address there with Invite, while the others share a lock on .players and read
 * that address. By this second lock the first one sees whether anybody still needs it.
 */
#include "server/Meeting.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <chrono>
#include <stdexcept>
#include <thread>

#include "base/File.h"
#include "base/Text.h"

namespace devserver {

static int OpenFile(const std::filesystem::path& path) {
    const int file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);  // a game that is started doesn't have it
    if (file < 0) throw std::runtime_error("can't write " + path.string());
    return file;
}

static bool Lock(int file, int how) { return LockFile(file, how | LOCK_NB); }

Meeting::Meeting(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder.parent_path());
    _server = OpenFile(folder.string() + ".lock");
    _players = OpenFile(folder.string() + ".players");
    constexpr int Tries = 100;
    for (int i = 0; i < Tries; ++i) {
        if (TryBegin() || TryJoin()) return;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    // No destructor runs for an object whose constructor throws, so the files are closed here.
    close(_server);
    close(_players);
    throw std::runtime_error("another server there neither answers nor ends");
}

Meeting::~Meeting() {
    // The address goes before the locks do; otherwise somebody could still join a server that is
    // ending.
    if (_isFirst && ftruncate(_server, 0) != 0) std::perror("the server's address stays");
    close(_players);
    close(_server);
}

// The address of one that was killed goes at once.
bool Meeting::TryBegin() { return _isFirst = Lock(_server, LOCK_EX) && ftruncate(_server, 0) == 0; }

// Once the lock is there, the server can't end any more.
bool Meeting::TryJoin() {
    if (!Lock(_players, LOCK_SH)) return false;
    char text[4096];
    // An empty file means that the server has yet to write its address, so the shared lock is
    // given up and the constructor tries again.
    const ssize_t size = pread(_server, text, sizeof text, 0);
    if (size > 0)
        for (std::string_view argument : text::Split({text, static_cast<size_t>(size)}, '\n'))
            _invitation.emplace_back(argument);
    else
        LockFile(_players, LOCK_UN);
    return size > 0;
}

void Meeting::Invite(const std::vector<std::string>& arguments) {
    const std::string text = text::Join(arguments, "\n");
    if (pwrite(_server, text.data(), text.size(), 0) != std::ssize(text))
        throw std::runtime_error("the server's address can't be written");
}

bool Meeting::HasOthers() const {
    // This lock can't be had while anybody shares it. It is given back at once so that others can
    // still join.
    const bool isAlone = Lock(_players, LOCK_EX);
    if (isAlone) LockFile(_players, LOCK_UN);
    return !isAlone;
}

// Blocks, as LOCK_NB isn't set, and keeps the lock afterwards, so nobody can join from then on.
void Meeting::WaitForOthers() const { LockFile(_players, LOCK_EX); }

}  // namespace devserver

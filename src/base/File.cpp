/*
 * Reads and writes whole files, with failures thrown as exceptions, and takes locks that hold
 * between processes which ask for them. A lock is tried with flock first; where that doesn't work,
 * one byte of a shared file in /tmp stands for the file. The folder's lock goes the same way.
 */
#include "base/File.h"

#include <fcntl.h>
#include <fmt/core.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <fstream>

std::string ReadFile(const std::filesystem::path& file) {
    std::string content(std::filesystem::file_size(file), '\0');
    std::ifstream stream(file, std::ios::binary);
    if (!stream.read(content.data(), static_cast<std::streamsize>(content.size())))
        throw std::filesystem::filesystem_error("can't read file", file, std::make_error_code(std::errc::io_error));
    return content;
}

void WriteFile(const std::filesystem::path& file, std::string_view bytes) {
    std::ofstream stream(file, std::ios::binary);
    stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    stream.close();  // writes what is left
    if (!stream)
        throw std::filesystem::filesystem_error("can't write file", file,
                                                std::error_code(errno, std::generic_category()));
}

bool LockFile(int file, int how) {
    struct stat its {};
    if (flock(file, how) == 0) return true;
    if (errno == EWOULDBLOCK) return false;
    if (fstat(file, &its) != 0) return true;
    // Each file's number is a byte of this one. Such locks go with the process, as the others do.
    static const int bytes =
        open(fmt::format("/tmp/zembrel-locks-{}", getuid()).c_str(), O_RDWR | O_CREAT | O_NOFOLLOW | O_CLOEXEC, 0600);
    struct flock byte {};
    byte.l_type = how & LOCK_EX ? F_WRLCK : how & LOCK_SH ? F_RDLCK : F_UNLCK;
    // File number 42 locks byte 42, which needn't exist. The mask keeps the offset from being
    // negative.
    byte.l_start = static_cast<off_t>(its.st_ino & INT64_MAX);
    byte.l_len = 1;
    return fcntl(bytes, how & LOCK_NB ? F_OFD_SETLK : F_OFD_SETLKW, &byte) == 0 || errno != EAGAIN;
}

// Stays open once TakeFolder has set it: closing the descriptor would give the lock back.
static int folderLock = -1;

bool TakeFolder(const std::filesystem::path& folder) {
    std::error_code error;  // where it isn't to be seen, nobody keeps anything there
    // The lock file lies beside the folder, not in it: "/data/game/" becomes "/data/game", then
    // "/data/game.lock".
    auto lock = (std::filesystem::weakly_canonical(folder, error) / "").parent_path();  // "game/" and links are "game"
    if (error) return true;
    folderLock = open((lock += ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    return LockFile(folderLock, LOCK_EX | LOCK_NB);
}

void LeaveFolder() { LockFile(folderLock, LOCK_UN); }

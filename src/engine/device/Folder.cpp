#include "engine/device/Folder.h"

#include <fcntl.h>
#include <unistd.h>

#include <utility>

#include "base/File.h"
#include "base/Text.h"

namespace engine {

namespace {
namespace fs = std::filesystem;

[[noreturn]] void FailFile(const char* what, const fs::path& path, int code = errno) {
    throw fs::filesystem_error(what, path, std::error_code(code, std::generic_category()));
}

// An open file that is closed at the end, and removed unless it was finished.
struct NewFile {
    explicit NewFile(fs::path at) : path(std::move(at)) {
        descriptor = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
        if (descriptor < 0) FailFile("can't create file", path);
    }
    ~NewFile() {
        if (descriptor < 0) return;
        close(descriptor);
        unlink(path.c_str());
    }
    void Write(std::string_view content) {
        while (!content.empty()) {
            ssize_t written = write(descriptor, content.data(), content.size());
            if (written < 0 && errno != EINTR) FailFile("can't write file", path);
            if (written > 0) content.remove_prefix(static_cast<size_t>(written));
        }
    }
    void Sync() {
        if (fsync(descriptor) != 0) FailFile("can't write file", path);
    }
    void MoveTo(const fs::path& target) {
        if (rename(path.c_str(), target.c_str()) != 0) FailFile("can't replace file", target);
        Keep();
    }
    void Keep() { close(std::exchange(descriptor, -1)); }
    fs::path path;
    int descriptor;
};
}  // namespace

bool Folder::StaysBelow(std::string_view name) {
    for (auto part : text::Split(name, '/'))
        if (part.empty() || part == "." || part == ".." ||
            part.find_first_of(std::string_view("\\:\0", 3)) != part.npos)
            return false;
    return true;
}

fs::path Folder::PathOf(std::string_view name) const {
    if (!StaysBelow(name)) FailFile("refused file name", fs::path(name), EINVAL);
    return _root / name;
}

bool Folder::Exists(std::string_view name) const {
    std::error_code none;
    return StaysBelow(name) && fs::exists(_root / name, none);
}

std::string Folder::Read(std::string_view name) const { return ReadFile(PathOf(name)); }

void Folder::Replace(std::string_view name, std::string_view content) const {
    fs::path path = PathOf(name);
    NewFile file(path.native() + ".new");
    file.Write(content);
    file.Sync();
    file.MoveTo(path);
}

void Folder::SyncNames(std::string_view name) const {
    const fs::path path = PathOf(name);
    const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const int failure = fsync(folder) != 0 ? errno : 0;
    if (folder >= 0) close(folder);
    if (failure == EIO) FailFile("can't write folder", path, failure);
}

void Folder::Create(std::string_view name, std::string_view content) const {
    NewFile file(PathOf(name));
    file.Write(content);
    file.Keep();
}

void Folder::Delete(std::string_view name) const { fs::remove(PathOf(name)); }

void Folder::CreateFolder(std::string_view name) const { fs::create_directories(PathOf(name)); }

}  // namespace engine

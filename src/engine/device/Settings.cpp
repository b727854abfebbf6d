#include "engine/device/Settings.h"

#include <fmt/format.h>
#include <zlib.h>

#include <optional>

namespace engine {

static constexpr const char* Place = "settings";

static std::string FileOf(std::string_view key) {
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_-.";
    std::string file = fmt::format("{}/", Place);
    for (char c : key) {
        if (plain.find(c) != plain.npos)
            file += c;
        else
            file += fmt::format("%{:02X}", static_cast<unsigned char>(c));
    }
    return file + ".txt";
}

// The text that hasn't reached its file begins with a checksum: a power cut may leave any part of it.
static std::string LatestOf(const std::string& file) { return file + ".latest"; }
static std::string Checksum(std::string_view text) {
    return fmt::format("{:08x}", crc32(0, reinterpret_cast<const Bytef*>(text.data()), static_cast<uInt>(text.size())));
}
static std::optional<std::string> Latest(const Folder& folder, const std::string& file) {
    if (!folder.Exists(LatestOf(file))) return {};
    const std::string content = folder.Read(LatestOf(file));
    const size_t size = std::min<size_t>(content.size(), 8);
    std::string text = content.substr(size);
    if (content.substr(0, size) != Checksum(text)) return {};
    return text;
}

// The files beside which a text still lies: the program has ended before it reached them.
static std::vector<std::string> LeftBehind(const Folder& folder) {
    std::vector<std::string> files;
    for (auto& entry : std::filesystem::directory_iterator(folder.PathOf(Place)))
        if (entry.path().extension() == ".latest")
            files.push_back(fmt::format("{}/{}", Place, entry.path().stem().string()));
    return files;
}

Settings::Settings(Folder folder) : _folder(std::move(folder)) {
    _folder.Create(Place);
    std::lock_guard lock(_mutex);
    for (const std::string& file : LeftBehind(_folder)) {
        if (auto text = Latest(_folder, file))
            _waiting[file] = *text;
        else
            _folder.Delete(LatestOf(file));
    }
    _changed.notify_all();
}

Settings::~Settings() {
    {
        std::lock_guard lock(_mutex);
        _ending = true;
    }
    _changed.notify_all();
    _thread.join();
}

bool Settings::Has(std::string_view key) const {
    const std::string file = FileOf(key);
    std::lock_guard lock(_mutex);
    return _folder.Exists(file) || Latest(_folder, file);
}

std::string Settings::Get(std::string_view key, std::string_view otherwise) const {
    const std::string file = FileOf(key);
    std::lock_guard lock(_mutex);
    if (auto latest = Latest(_folder, file)) return *latest;
    return _folder.Exists(file) ? _folder.Read(file) : std::string(otherwise);
}

void Settings::Set(std::string_view key, std::string_view value) {
    const std::string file = FileOf(key);
    std::lock_guard lock(_mutex);
    _folder.ReplaceSoon(LatestOf(file), Checksum(value).append(value));
    _waiting[file] = value;
    _changed.notify_all();
}

void Settings::Delete(std::string_view key) {
    const std::string file = FileOf(key);
    std::unique_lock lock(_mutex);
    _waiting.erase(file);
    _changed.wait(lock, [&] { return _written != file; });
    _folder.Delete(LatestOf(file));
    _folder.Delete(file);
}

static bool TryReplace(const Folder& folder, const std::string& file, const std::string& text) {
    try {
        folder.Replace(file, text);
        return true;
    } catch (const std::filesystem::filesystem_error&) {  // a full disk: the text stays where it is
        return false;
    }
}

void Settings::KeepForGood() {
    std::unique_lock lock(_mutex);
    while (true) {
        _changed.wait(lock, [this] { return _ending || !_waiting.empty(); });
        if (_waiting.empty()) return;
        auto next = _waiting.extract(_waiting.begin());
        _written = next.key();
        lock.unlock();
        const bool kept = TryReplace(_folder, next.key(), next.mapped());
        lock.lock();
        std::error_code none;
        if (kept && !_waiting.contains(next.key())) std::filesystem::remove(_folder.PathOf(LatestOf(next.key())), none);
        _written.clear();
        _changed.notify_all();
    }
}

}  // namespace engine

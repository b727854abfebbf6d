/*
 * Saves each text in two steps. Set writes it with a checksum to a numbered file beside the real
 * one, notes it in _latest and wakes the thread; the thread then replaces the real file and
 * removes the numbered one. Until that is done, reads take the text from _latest. A new start
 * first collects the numbered files that remain, and hands them to the thread like fresh ones.
 */
#include "engine/device/Settings.h"

#include <fmt/format.h>
#include <zlib.h>

#include <algorithm>
#include <utility>

#include "base/Text.h"
#include "engine/Guard.h"

namespace engine {

static constexpr const char* Place = "settings";

static std::string FileOf(std::string_view key) {
    return fmt::format("{}/{}.txt", Place, text::PercentEncoded(key, "_-."));
}

static std::string Checksum(std::string_view text) {
    // Padded to eight digits, because TakeLeftBehind cuts the checksum off by that length.
    return fmt::format("{:08x}", crc32(0, reinterpret_cast<const Bytef*>(text.data()), static_cast<uInt>(text.size())));
}

static void TryDelete(const Folder& folder, const std::string& file) {
    // With an error code, remove doesn't throw; a file that is already gone is no error either.
    std::error_code none;
    std::filesystem::remove(folder.PathOf(file), none);
}

Settings::Settings(Folder folder) : _folder(std::move(folder)) {
    _folder.CreateFolder(Place);
    // Before the thread starts, so this needs no lock, and the thread finds these texts waiting.
    TakeLeftBehind();
    _thread = std::thread([this] { KeepForGood(); });
}

// The program has ended before these texts reached their files. A place is named "FILE.NUMBER.latest" and begins with a
// checksum: the last one that is whole counts.
void Settings::TakeLeftBehind() {
    std::multimap<int, std::string> places;
    // From "a.txt.12.latest" the stem is "a.txt.12", its extension ".12", and so the number 12.
    // The names are gathered first, so that nothing is deleted while the folder is being listed.
    for (auto& entry : std::filesystem::directory_iterator(_folder.PathOf(Place)))
        if (const auto& path = entry.path(); path.extension() == ".latest" && entry.is_regular_file())
            places.emplace(std::atoi(path.stem().extension().string().erase(0, 1).c_str()),
                           fmt::format("{}/{}", Place, path.filename().string()));
    // In rising order, so a later text replaces an earlier one of the same file, and _number ends
    // at the highest: new names can't meet these.
    for (auto& [number, place] : places) {
        _number = number;
        std::string content;
        Guarded([&, &file = place] { content = _folder.Read(file); });
        // The minimum keeps substr from throwing when the content is shorter than a checksum.
        const std::string text = content.substr(std::min<size_t>(content.size(), 8));
        // What is to be deleted: this place if it is damaged, otherwise the one that it replaces,
        // if there is one.
        std::string old = place;
        if (content == Checksum(text) + text) {
            // Takes off ".latest" and then the number: "settings/a.txt.12.latest" becomes
            // "settings/a.txt".
            const auto file = std::filesystem::path(place).replace_extension().replace_extension().string();
            old = std::exchange(_latest[file], {text, place}).place;
        }
        if (!old.empty()) TryDelete(_folder, old);
    }
}

Settings::~Settings() {
    {
        std::lock_guard lock(_mutex);
        // The thread looks at this only when no text is waiting, so those that still wait are
        // written before join returns.
        _ending = true;
    }
    _changed.notify_all();
    _thread.join();
}

bool Settings::Has(std::string_view key) const {
    const std::string file = FileOf(key);
    std::lock_guard lock(_mutex);
    return _latest.contains(file) || _folder.Exists(file);
}

std::optional<std::string> Settings::Read(std::string_view key) const {
    const std::string file = FileOf(key);
    std::lock_guard lock(_mutex);
    // Must come before the file, which still has an older text or isn't there yet.
    if (auto latest = _latest.find(file); latest != _latest.end()) return latest->second.text;
    return _folder.Exists(file) ? std::optional(_folder.Read(file)) : std::nullopt;
}

std::string Settings::Get(std::string_view key, std::string_view otherwise) const {
    std::optional<std::string> text;
    Guarded([&] { text = Read(key); });
    return text.value_or(std::string(otherwise));
}

// Each text goes into a new file: to replace one would mean to wait for the disk.
void Settings::Set(std::string_view key, std::string_view value) {
    const std::string file = FileOf(key);
    std::lock_guard lock(_mutex);
    const std::string place = fmt::format("{}.{}.latest", file, ++_number);
    // Marked before the attempt: if Create throws, the mark stays and IsOnDisk says no, while the
    // text before this one remains readable.
    _refused.insert(file);
    _folder.Create(place, Checksum(value).append(value));
    _refused.erase(file);
    // The new place is complete before the old one goes, so a whole text exists at each moment.
    // The fresh entry is waiting again, even if the thread had failed with the last.
    const Latest old = std::exchange(_latest[file], {std::string(value), place});
    if (!old.place.empty()) _folder.Delete(old.place);
    _changed.notify_all();
}

bool Settings::IsOnDisk(std::string_view key) const {
    const std::string file = FileOf(key);
    std::lock_guard lock(_mutex);
    return !_latest.contains(file) && !_refused.contains(file);
}

void Settings::Delete(std::string_view key) {
    const std::string file = FileOf(key);
    std::unique_lock lock(_mutex);
    // The thread writes without the lock. Deleting meanwhile would let its Replace bring the file
    // back.
    _changed.wait(lock, [&] { return _written != file; });
    if (auto latest = _latest.extract(file)) TryDelete(_folder, latest.mapped().place);
    TryDelete(_folder, file);
}

static bool TryReplace(const Folder& folder, const std::string& file, const std::string& text) {
    try {
        folder.Replace(file, text);
        folder.SyncNames(Place);
        return true;
    } catch (const std::filesystem::filesystem_error&) {  // a full disk: the text stays where it is
        return false;
    }
}

void Settings::KeepForGood() {
    std::unique_lock lock(_mutex);
    while (true) {
        auto next = _latest.end();
        // The predicate also leaves `next` at the entry that it found, or at the end if the wait
        // is over because of _ending.
        _changed.wait(lock, [&] {
            next = std::ranges::find_if(_latest, [](auto& latest) { return latest.second.isWaiting; });
            return _ending || next != _latest.end();
        });
        if (next == _latest.end()) return;
        // Cleared before the attempt, so that a full disk doesn't make this loop try the same text
        // forever; the next Set asks again.
        next->second.isWaiting = false;
        _written = next->first;
        // A copy, because Set may exchange the entry while the lock is open.
        const Latest latest = next->second;
        lock.unlock();
        const bool isKept = TryReplace(_folder, _written, latest.text);
        lock.lock();
        // If Set came in between, the place differs, say number 8 instead of 7. Then the newer
        // entry stays and has its own turn.
        if (auto current = _latest.find(_written); isKept && current->second.place == latest.place) {
            TryDelete(_folder, latest.place);
            _latest.erase(current);
        }
        _written.clear();
        // Wakes a Delete that waits for this file.
        _changed.notify_all();
    }
}

}  // namespace engine

#include "game/assets/BundleCache.h"

#include "base/Log.h"
#include "core/Juggler.h"
#include "engine/content/Archive.h"
#include "game/assets/BundlesCacheInfo.h"

namespace game::assets {

namespace fs = std::filesystem;
using shared::BundleLibItem;

namespace {

std::string FolderOf(const std::string& name) { return std::string(BundleCache::CachePath) + "/" + name; }
std::string CopyOf(const BundleLibItem& item) {
    return FolderOf(GetFileNameFromUrl(item.file.binary)) + "/" + std::to_string(item.file.version);
}

// The game goes on without a copy: then the bundle comes from the network.
template <class F>
void Try(F&& change) {
    try {
        change();
    } catch (const fs::filesystem_error& failure) {
        core::Juggler::EnqueueInMainThread([what = std::string(failure.what())] { logs::Warning("{}", what); });
    }
}

}  // namespace

bool BundleCache::Fits(const BundleLibItem& item, std::string_view bundle) {
    const uint32_t checksum = item.Checksum();
    return checksum == 0 || checksum == engine::Archive::Checksum(bundle);
}

bool BundleCache::Has(const std::string& name) const {
    std::error_code none;
    return _files.Exists(FolderOf(name)) && !fs::is_empty(_files.PathOf(FolderOf(name)), none);
}

bool BundleCache::Delete(const std::string& name) const {
    if (!Has(name)) return false;
    Try([&] { fs::remove_all(_files.PathOf(FolderOf(name))); });
    return !Has(name);
}

void BundleCache::Delete(const BundleLibItem& item) const {
    Try([&] { _files.Delete(CopyOf(item)); });
}

std::string BundleCache::Read(const BundleLibItem& item) const {
    std::string bundle;
    if (!_files.Exists(CopyOf(item))) return bundle;
    Try([&] {
        bundle = _files.Read(CopyOf(item));
        fs::last_write_time(_files.PathOf(CopyOf(item)), fs::file_time_type::clock::now());
    });
    return Fits(item, bundle) ? bundle : std::string();
}

// The disk needn't be waited for: a copy that a power cut has spoilt doesn't fit.
void BundleCache::Write(const BundleLibItem& item, std::string_view bundle) const {
    Try([&] {
        _files.CreateFolder(FolderOf(GetFileNameFromUrl(item.file.binary)));
        _files.Create(CopyOf(item), bundle);
    });
}

void BundleCache::DeleteUnused(int days) const {
    if (!_files.Exists(CachePath)) return;
    const auto now = fs::file_time_type::clock::now();
    const auto isOld = [&](const fs::directory_entry& copy) {  // in whole days: the server's "never" is a large number
        return std::chrono::floor<std::chrono::days>(now - copy.last_write_time()).count() >= days;
    };
    Try([&] {
        for (auto& name : fs::directory_iterator(_files.PathOf(CachePath)))
            for (auto& copy : fs::directory_iterator(name))
                if (isOld(copy)) fs::remove(copy);
    });
}

}  // namespace game::assets

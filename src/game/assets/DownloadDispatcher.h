#pragma once
#include <algorithm>
#include <optional>

#include "base/Event.h"
#include "base/InstanceOf.h"
#include "game/shared/BundleLibItem.h"

namespace game::assets {

enum class DownloadState : int32_t { Error = 1, NotDownloaded = 2, Downloaded = 3 };

// Keeps the book of downloads that the player waits for; whoever loads them reports here. When the last has ended, the
// book is empty again. Item: a row of a table, known by its id.
template <class Item>
class DownloadDispatcher {
public:
    void SetProgressChange(const Item& item, float progress) {  // 0 to 1
        if (Entry* entry = Find(item)) entry->progress = progress;
    }
    void SetDownloaded(const Item& item) {
        Entry* entry = Find(item);
        if (!entry) return;
        entry->state = DownloadState::Downloaded;
        entry->progress.reset();
        OnDownloaded(item);
        CheckComplete();
    }
    void SetError(const Item& item) {
        Entry* entry = Find(item);
        if (!entry) return;
        entry->state = DownloadState::Error;
        CheckComplete();
    }

    bool HasErrors() const { return Count(DownloadState::Error) > 0; }
    int TotalCount() const { return static_cast<int>(_entries.size()); }
    int DownloadedCount() const { return Count(DownloadState::Downloaded); }

    Event<const Item&> OnAdded, OnDownloaded;
    Event<bool> OnComplete;  // all downloads have ended; true: at least one has failed

protected:
    struct Entry {
        Item item;
        DownloadState state = DownloadState::NotDownloaded;
        std::optional<float> progress = {};
    };
    // Adds a download. One that is in the book already keeps its state, unless it has failed: it is tried again.
    void Add(const Item& item) {
        if (Entry* entry = Find(item)) {
            if (entry->state == DownloadState::Error) entry->state = DownloadState::NotDownloaded;
            return;
        }
        _entries.push_back({item});
        OnAdded(item);
    }
    const std::vector<Entry>& Entries() const { return _entries; }

private:
    Entry* Find(const Item& item) {
        auto found = std::ranges::find(_entries, item.id, [](const Entry& entry) { return entry.item.id; });
        return found == _entries.end() ? nullptr : &*found;
    }
    int Count(DownloadState state) const {
        return static_cast<int>(std::ranges::count(_entries, state, &Entry::state));
    }
    void CheckComplete() {
        if (_entries.empty() || Count(DownloadState::NotDownloaded) > 0) return;
        OnComplete(HasErrors());
        _entries.clear();
    }

    std::vector<Entry> _entries;
};

class AssetsDownloadDispatcher final : public DownloadDispatcher<shared::BundleLibItem> {
public:
    static AssetsDownloadDispatcher* Instance() { return InstanceOf<AssetsDownloadDispatcher>::Current(); }
    void AddAsset(const shared::BundleLibItem& item) { Add(item); }
    uint32_t TotalBytes() const;
    uint32_t DownloadedBytes() const;  // the bytes that have come, also of downloads under way

private:
    InstanceOf<AssetsDownloadDispatcher> _instance{this};
};

}  // namespace game::assets

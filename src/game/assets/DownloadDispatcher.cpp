#include "game/assets/DownloadDispatcher.h"

namespace game::assets {

uint32_t AssetsDownloadDispatcher::TotalBytes() const {
    uint32_t bytes = 0;
    for (auto& entry : Entries()) bytes += entry.item.file.size;
    return bytes;
}

uint32_t AssetsDownloadDispatcher::DownloadedBytes() const {
    uint32_t bytes = 0;
    for (auto& [item, state, progress] : Entries()) {
        if (state == DownloadState::Downloaded) bytes += item.file.size;
        if (progress) bytes += static_cast<uint32_t>(*progress * static_cast<float>(item.file.size));
    }
    return bytes;
}

}  // namespace game::assets

#pragma once
#include <optional>

#include "engine/device/Folder.h"
#include "engine/device/Http.h"

// Plain files of the static content. Those that go into files are named below a folder: a name that would leave it is
// refused, and a file that is there stays until the new one is whole.
namespace game::server::StaticContentUtil {

inline constexpr size_t MAX_PARALLEL_DOWNLOAD_COUNT = 16;

struct CancellationToken {
    bool isCanceled = false;  // set it to cancel: that is noticed when the next file has come
};
struct Job {
    std::string subUrl, file;
};
using Jobs = std::vector<Job>;
using StaticUrl = std::optional<std::string>;  // a place for plain files other than the server's own

// ---- Later. Dropping what these return ends it, and nobody hears of it.

// Gives the text, or nothing if it can't be had; never inside the call.
[[nodiscard]] std::unique_ptr<engine::HttpCall> LoadTextAsync(
    const std::string& subUrl, float timeout, std::function<void(const std::optional<std::string>& text)> onDone,
    const StaticUrl& staticUrl = {});

[[nodiscard]] std::unique_ptr<engine::HttpCall> DownloadToFileAsync(const Job& job, const engine::Folder& folder,
                                                                    std::function<void(bool success)> onDone,
                                                                    const StaticUrl& staticUrl = {});

// All or nothing counts, though files that have come by then stay. `onProgress` gets how many have, and of how many.
[[nodiscard]] std::unique_ptr<engine::HttpCall> DownloadFilesAsync(
    Jobs jobs, const engine::Folder& folder, std::function<void(bool success)> onDone,
    std::function<void(size_t done, size_t total)> onProgress = {}, float timeoutPerFile = 60,
    std::shared_ptr<const CancellationToken> token = {}, StaticUrl staticUrl = {});

// ---- At once: the game stands still meanwhile.

std::optional<std::string> LoadText(const std::string& subUrl, float timeout, const StaticUrl& staticUrl = {});
bool DownloadToFile(const Job& job, const engine::Folder& folder, const StaticUrl& staticUrl = {});
bool DownloadFiles(const Jobs& jobs, const engine::Folder& folder, const StaticUrl& staticUrl = {});

}  // namespace game::server::StaticContentUtil

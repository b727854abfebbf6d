/*
 * Reads each file in a task of its own and hands over the answer when a later Poll finds it ready.
 */
#include "engine/device/ShippedFiles.h"

#include <algorithm>

#include "engine/Guard.h"

namespace engine {

void ShippedFiles::Read(std::string name, std::function<void(FileAnswer)> onDone) {
    auto read = [folder = _folder, name = std::move(name)]() -> FileAnswer {
        try {
            // A failure becomes an answer too, so onDone learns of it.
            return {true, folder.Read(name), {}};
        } catch (const std::exception& failure) {
            return {false, {}, failure.what()};
        }
    };
    _readings.push_back({std::async(std::launch::async, std::move(read)), std::move(onDone)});
}

void ShippedFiles::Poll() {
    auto isWaiting = [](const Reading& reading) {
        return reading.answer.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    };
    // Stable, so answers that are ready together keep the order of their requests.
    auto ready = std::stable_partition(_readings.begin(), _readings.end(), isWaiting);
    // Moved out before any callback runs, since one may call Read and so change _readings.
    std::vector<Reading> done(std::make_move_iterator(ready), std::make_move_iterator(_readings.end()));
    _readings.erase(ready, _readings.end());
    for (auto& reading : done) Guarded([&] { reading.onDone(reading.answer.get()); });
}

}  // namespace engine

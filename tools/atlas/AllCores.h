#pragma once
#include <algorithm>
#include <atomic>
#include <cstddef>
#include <future>
#include <thread>
#include <vector>

// Does work(0) to work(count - 1), as many at once as there are cores. What one throws comes out when the rest is done.
template <class Work>
void OnAllCores(size_t count, const Work& work) {
    std::atomic<size_t> next = 0;
    std::vector<std::future<void>> workers;
    for (unsigned i = std::max(1u, std::thread::hardware_concurrency()); i > 0; --i)
        workers.push_back(std::async(std::launch::async, [&] {
            for (size_t at; (at = next++) < count;) work(at);
        }));
    for (auto& worker : workers) worker.get();
}

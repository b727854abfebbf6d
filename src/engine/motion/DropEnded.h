#pragma once
#include <memory>
#include <vector>

namespace engine {

// Frees those that have ended, and drops empty places. What their captures do as they go may add new ones.
template <class T, class Ended>
void DropEnded(std::vector<std::unique_ptr<T>>& all, Ended ended) {
    std::vector<std::unique_ptr<T>> gone;
    for (auto& one : all)
        if (one && ended(*one)) gone.push_back(std::move(one));
    std::erase(all, nullptr);
}

}  // namespace engine

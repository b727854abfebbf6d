#pragma once
#include <algorithm>
#include <vector>

namespace devtools {

// Moves all of a list by one place: one end is lost, the other gets an empty value.
struct ListExtTW {
    template <class T>
    static void ShiftLeft(std::vector<T>& list) {
        if (list.empty()) return;
        std::shift_left(list.begin(), list.end(), 1);
        list.back() = T();
    }
    template <class T>
    static void ShiftRight(std::vector<T>& list) {
        if (list.empty()) return;
        std::shift_right(list.begin(), list.end(), 1);
        list.front() = T();
    }
};

}  // namespace devtools

#pragma once
#include <algorithm>
#include <vector>
#include "match3/core/List.h"

namespace match3 {

// A set of cells that is walked by slots: a new cell takes the slot that was freed last, and only then a new one at the
// end. The order decides which cell sand grows into, so it is part of every replay.
template <class T>
class SlotSet {
public:
    bool contains(T item) const { return std::find(_slots.begin(), _slots.end(), item) != _slots.end(); }
    bool empty() const { return _slots.size() == _free.size(); }
    void insert(T item) {
        if (contains(item)) return;
        if (_free.empty()) return _slots.push_back(item);
        _slots[_free.back()] = item;
        _free.pop_back();
    }
    void erase(T item) {
        auto found = std::find(_slots.begin(), _slots.end(), item);
        if (found == _slots.end()) return;
        *found = nullptr;
        _free.push_back(static_cast<size_t>(found - _slots.begin()));
    }
    void clear() {
        _slots.clear();
        _free.clear();
    }
    List<T> Items() const {
        List<T> items = _slots;
        std::erase(items, nullptr);
        return items;
    }

private:
    List<T> _slots;  // null where free
    std::vector<size_t> _free;
};

}  // namespace match3

#pragma once
#include <map>

namespace game::player {

// Rewards and costs that fly over the screen: the saved values have changed at once, the shown ones follow with each
// part that lands. A transaction lasts until all of it has.
class Transactions {
public:
    // Begins a transaction, and gives the number that its parts carry. An empty one ends at once.
    template <class Items>
    int Open(const Items& items) {
        Left left;
        for (auto& item : items)
            if (item.value > 0) left[{item.type, item.id}] += item.value;
        if (!left.empty()) _open[_lastId + 1] = std::move(left);
        return ++_lastId;
    }
    // Notes that a part has landed; true if no part of any transaction flies any more.
    template <class Item>
    bool Land(const Item& part, int id) {
        const auto found = _open.find(id);
        if (found == _open.end()) return false;
        Left& left = found->second;
        if (auto sum = left.find({part.type, part.id}); sum != left.end() && (sum->second -= part.value) <= 0)
            left.erase(sum);
        if (left.empty()) _open.erase(found);
        return AreDone();
    }
    bool AreDone() const { return _open.empty(); }
    void Clear() { _open.clear(); }  // forgets all transactions; their numbers aren't used again

private:
    using Left = std::map<std::pair<int, int>, int64_t>;  // what still flies of a transaction, by type and id
    std::map<int, Left> _open;
    int _lastId = -1;
};

}  // namespace game::player

#pragma once
#include <deque>
#include <type_traits>
#include <vector>

namespace match3 {

class Tile;

// Where a tile goes back to, whatever its class.
class BaseM3Pool {
public:
    virtual void ReleaseTile(Tile* tile) = 0;

protected:
    ~BaseM3Pool() = default;
};

// Objects that come and go many times a move. The one released last is given first, as it was left: its class cleans
// up. Each pooled class has one pool for the whole process.
template <class T>
class M3Pool final : public BaseM3Pool {
public:
    explicit M3Pool(int initialItemCount) {
        for (int i = 0; i < initialItemCount; ++i) _stored.push_back(&_items.emplace_back());
    }

    T* GetItem() {
        if (_stored.empty()) return &_items.emplace_back();
        T* item = _stored.back();
        _stored.pop_back();
        return item;
    }
    void ReleaseItem(T* item) { _stored.push_back(item); }
    void ReleaseTile([[maybe_unused]] Tile* tile) override {
        if constexpr (std::is_base_of_v<Tile, T>) ReleaseItem(static_cast<T*>(tile));
    }

private:
    std::deque<T> _items;
    std::vector<T*> _stored;
};

}  // namespace match3

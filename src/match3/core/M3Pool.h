#pragma once
#include <deque>
#include <functional>
#include <memory>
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
class M3PoolOf : public BaseM3Pool {
public:
    T* GetItem() {
        if (_stored.empty()) return CreateItemInstance();
        T* item = _stored.back();
        _stored.pop_back();
        return item;
    }
    void ReleaseItem(T* item) { _stored.push_back(item); }
    void ReleaseTile([[maybe_unused]] Tile* tile) override {
        if constexpr (std::is_base_of_v<Tile, T>) ReleaseItem(static_cast<T*>(tile));
    }
    // Makes items until so many wait to be used.
    void Populate(int requiredItemCount) {
        while (static_cast<int>(_stored.size()) < requiredItemCount) _stored.push_back(CreateItemInstance());
    }

protected:
    ~M3PoolOf() = default;
    virtual T* CreateItemInstance() = 0;  // makes an item, which belongs to the pool for good

private:
    std::vector<T*> _stored;
};

template <class T>
class M3Pool final : public M3PoolOf<T> {
public:
    explicit M3Pool(int initialItemCount) { this->Populate(initialItemCount); }

private:
    T* CreateItemInstance() override { return &_items.emplace_back(); }
    std::deque<T> _items;
};

// A pool whose items are made by a function.
template <class T>
class M3PoolWithConstructor final : public M3PoolOf<T> {
public:
    M3PoolWithConstructor(std::function<std::unique_ptr<T>()> itemConstructor, int initialItemCount)
        : _itemConstructor(std::move(itemConstructor)) {
        this->Populate(initialItemCount);
    }

private:
    T* CreateItemInstance() override { return _items.emplace_back(_itemConstructor()).get(); }
    std::function<std::unique_ptr<T>()> _itemConstructor;
    std::vector<std::unique_ptr<T>> _items;
};

}  // namespace match3

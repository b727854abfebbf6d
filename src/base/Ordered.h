#pragma once
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Sets and maps that are walked in the order of insertion, so that a walk gives the same order on every machine.
// Items stand in one vector: an insertion or removal moves them, and pointers to them don't last.
template <class Item, class Key, class KeyOf, template <class> class Allocator>
class OrderedItems {
public:
    using value_type = Item;
    using Lookup = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

    auto begin() const { return _items.begin(); }
    auto end() const { return _items.end(); }
    size_t size() const { return _items.size(); }
    bool empty() const { return _items.empty(); }
    const Item& operator[](size_t position) const requires std::is_same_v<Item, Key> { return _items[position]; }

    bool contains(const Lookup& key) const { return Position(key) < _items.size(); }
    auto find(const Lookup& key) const { return _items.begin() + static_cast<ptrdiff_t>(Position(key)); }

    bool erase(const Lookup& key) {
        size_t position = Position(key);
        if (position == _items.size()) return false;
        _items.erase(_items.begin() + static_cast<ptrdiff_t>(position));
        Reindex();
        return true;
    }
    void clear() {  // the memory stays for later items
        _items.clear();
        _slots.clear();
    }
    void reserve(size_t count) { _items.reserve(count); }

protected:
    size_t Position(const Lookup& key) const {
        if (_slots.empty()) {
            size_t i = 0;
            while (i < _items.size() && !(KeyOf{}(_items[i]) == key)) ++i;
            return i;
        }
        for (size_t slot = Home(key);; slot = (slot + 1) & (_slots.size() - 1)) {
            if (_slots[slot] == 0) return _items.size();
            if (KeyOf{}(_items[_slots[slot] - 1]) == key) return _slots[slot] - 1;
        }
    }
    Item& Append(Item item) {
        _items.push_back(std::move(item));
        if (_items.size() * 2 > _slots.size())
            Reindex();
        else
            Put(_items.size() - 1);
        return _items.back();
    }
    std::vector<Item, Allocator<Item>> _items;

private:
    static constexpr size_t ShortList = 16;  // up to here a plain walk is faster than a table

    size_t Home(const Lookup& key) const {
        return (std::hash<Lookup>{}(key)*0x9E3779B97F4A7C15ull >> 32) & (_slots.size() - 1);
    }
    void Put(size_t position) {
        size_t slot = Home(KeyOf{}(_items[position]));
        while (_slots[slot] != 0) slot = (slot + 1) & (_slots.size() - 1);
        _slots[slot] = static_cast<uint32_t>(position + 1);
    }
    void Reindex() {
        size_t size = 0;
        if (_items.size() > ShortList)
            for (size = 64; size < _items.size() * 3;) size *= 2;
        _slots.assign(size, 0);
        for (size_t i = 0; size != 0 && i < _items.size(); ++i) Put(i);
    }
    std::vector<uint32_t, Allocator<uint32_t>>
        _slots;  // open addressing: position + 1 of an item, 0 for a free slot; none for a short list
};

struct OrderedSetKey {
    template <class T>
    const T& operator()(const T& item) const {
        return item;
    }
};
struct OrderedMapKey {
    template <class K, class V>
    const K& operator()(const std::pair<K, V>& item) const {
        return item.first;
    }
};

template <class T, template <class> class Allocator = std::allocator>
class OrderedSet : public OrderedItems<T, T, OrderedSetKey, Allocator> {
public:
    OrderedSet() = default;
    OrderedSet(std::initializer_list<T> items) {
        for (auto& item : items) insert(item);
    }
    bool insert(T item) {  // false if the item was there already
        if (this->contains(item)) return false;
        this->Append(std::move(item));
        return true;
    }
};

template <class K, class V, template <class> class Allocator = std::allocator>
class OrderedMap : public OrderedItems<std::pair<K, V>, K, OrderedMapKey, Allocator> {
    using Base = OrderedItems<std::pair<K, V>, K, OrderedMapKey, Allocator>;

public:
    using Base::begin;
    using Base::end;
    using Base::find;
    using typename Base::Lookup;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<K, V>> items) {
        for (auto& item : items) (*this)[item.first] = item.second;
    }
    auto begin() { return this->_items.begin(); }  // change the values only, never a key
    auto end() { return this->_items.end(); }
    auto find(const Lookup& key) { return this->_items.begin() + static_cast<ptrdiff_t>(this->Position(key)); }

    V& operator[](const Lookup& key) {
        size_t position = this->Position(key);
        if (position < this->_items.size()) return this->_items[position].second;
        return this->Append({K(key), V()}).second;
    }
    // The value of a key that must be there.
    const V& at(const Lookup& key) const {
        if (const V* value = Get(key)) return *value;
        throw std::out_of_range("no such key");
    }
    V& at(const Lookup& key) { return const_cast<V&>(std::as_const(*this).at(key)); }
    // The value, or null.
    const V* Get(const Lookup& key) const {
        size_t position = this->Position(key);
        return position < this->_items.size() ? &this->_items[position].second : nullptr;
    }
    V* Get(const Lookup& key) { return const_cast<V*>(std::as_const(*this).Get(key)); }
};

#pragma once
#include "base/Json.h"
#include "base/Ordered.h"

namespace core {

// A small table whose stored form is the list of its pairs.
template <class Key, class Value>
class SerializeDictionary {
public:
    struct Pair {
        Key key{};
        Value value{};
        FIELDS(key, value)
    };

    const std::vector<Pair>& Pairs() const { return _list; }
    bool ContainsKey(const Key& key) const { return Find(key) != nullptr; }
    Value GetValue(const Key& key) const {  // the default if there is no such key
        const Pair* pair = Find(key);
        return pair ? pair->value : Value{};
    }
    void Set(Key key, Value value) {  // puts the pair in the place of the old one with this key, or at the end
        if (auto* pair = const_cast<Pair*>(Find(key)))
            pair->value = std::move(value);
        else
            _list.push_back({std::move(key), std::move(value)});
    }
    void Remove(const Key& key) {
        std::erase_if(_list, [&](auto& pair) { return pair.key == key; });
    }
    OrderedMap<Key, Value> GetDict() const {
        OrderedMap<Key, Value> table;
        for (auto& pair : _list) table[pair.key] = pair.value;
        return table;
    }
    std::vector<Key> Keys() const { return All(&Pair::key); }
    std::vector<Value> Values() const { return All(&Pair::value); }
    FIELDS(_list)

private:
    template <class T>
    std::vector<T> All(T Pair::*part) const {
        std::vector<T> all;
        for (auto& pair : _list) all.push_back(pair.*part);
        return all;
    }
    const Pair* Find(const Key& key) const {
        for (auto& pair : _list)
            if (pair.key == key) return &pair;
        return nullptr;
    }
    std::vector<Pair> _list;
};

}  // namespace core

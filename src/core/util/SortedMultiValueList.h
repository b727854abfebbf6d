#pragma once
#include <iterator>
#include <map>
#include <vector>

namespace core {

// Keys in ascending order, each with its values in the order in which they came.
template <class Key, class Value>
class SortedMultiValueList {
public:
    int Count() const { return static_cast<int>(_data.size()); }  // the number of keys
    int ValuesCount(const Key& key) const { return static_cast<int>(_data.at(key).size()); }
    bool ContainsKey(const Key& key) const { return _data.count(key) != 0; }
    const std::vector<Value>& GetValues(const Key& key) const { return _data.at(key); }  // throws std::out_of_range

    void Add(Key key, Value value) { _data[std::move(key)].push_back(std::move(value)); }
    void Remove(const Key& key) { _data.erase(key); }
    void RemoveAt(int position) { _data.erase(std::next(_data.begin(), position)); }
    void Clear() { _data.clear(); }

    template <class F>
    void ForEach(F&& visit) const {  // visits every value, key by key
        for (auto& [key, values] : _data)
            for (auto& value : values) visit(value);
    }

private:
    std::map<Key, std::vector<Value>> _data;
};

}  // namespace core

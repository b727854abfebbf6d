#pragma once
#include <memory>
#include <stdexcept>
#include <unordered_map>

#include "base/InstanceOf.h"
#include "base/Json.h"

namespace game::library {

// What every row of a table begins with.
struct BaseLibItem {
    int id = 0;
    std::string title;  // some titles are shown, others are for those who edit the tables
    FIELDS(id, title)
};

// A row, with the document that it stands in: whoever keeps one isn't disturbed when another document takes the tables.
template <class TLibItem>
using Row = std::shared_ptr<const TLibItem>;

// A table of rows. Game code reaches it through the Instance() of its class; null as long as there is no library.
template <class TSelf, class TLibItem>
class BaseItemListLibrary {
public:
    using Items = std::vector<Row<TLibItem>>;

    explicit BaseItemListLibrary(std::string name) : _name(std::move(name)) {}
    virtual ~BaseItemListLibrary() = default;
    static TSelf* Instance() { return static_cast<TSelf*>(InstanceOf<BaseItemListLibrary>::Current()); }

    void Load(const std::shared_ptr<const std::vector<TLibItem>>& list) {  // null empties the table
        _items.clear();
        _itemsById.clear();
        if (list)
            for (auto& item : *list) _items.emplace_back(list, &item);
        OnItemsChanged();
    }
    // Whether this list could be loaded. What is wrong with it is logged.
    virtual bool IsValid(const std::vector<TLibItem>&) const { return true; }

    const Items& EnumerateItems() const { return _items; }
    int ItemCount() const { return static_cast<int>(_items.size()); }
    Row<TLibItem> GetItem(int id) const {  // the row with that id; null if there is none
        if (_itemsById.empty()) IndexItems();
        auto found = _itemsById.find(id);
        return found == _itemsById.end() ? nullptr : found->second;
    }

protected:
    const std::string& Name() const { return _name; }  // the table's name in the document
    virtual void OnItemsChanged() {}

    template <class Test>
    Row<TLibItem> FindItem(Test isWanted) const {  // the first row for which the test is true; null if there is none
        for (auto& item : _items)
            if (isWanted(*item)) return item;
        return nullptr;
    }
    template <class Test>
    Items FindItems(Test isWanted) const {
        Items found;
        for (auto& item : _items)
            if (isWanted(*item)) found.push_back(item);
        return found;
    }

private:
    void IndexItems() const {
        for (auto& item : _items) _itemsById[item->id] = item;
        if (_itemsById.size() < _items.size())
            throw std::logic_error("Duplicate item id detected in library '" + _name + "'");
    }

    InstanceOf<BaseItemListLibrary> _instance{this};
    std::string _name;
    Items _items;
    // The rows by their ids; filled when one is first asked for.
    mutable std::unordered_map<int, Row<TLibItem>> _itemsById;
};

// A table that is one record.
template <class TSelf, class TLibData>
class BaseSingleDataLibrary {
public:
    explicit BaseSingleDataLibrary(const std::string&) {}
    virtual ~BaseSingleDataLibrary() = default;
    static TSelf* Instance() { return static_cast<TSelf*>(InstanceOf<BaseSingleDataLibrary>::Current()); }

    void Load(std::shared_ptr<const TLibData> data) { _data = std::move(data); }
    virtual bool IsValid(const TLibData&) const { return true; }

    // Null while nothing is loaded. Whoever keeps it isn't disturbed when another document takes the tables.
    const std::shared_ptr<const TLibData>& Data() const { return _data; }

private:
    InstanceOf<BaseSingleDataLibrary> _instance{this};
    std::shared_ptr<const TLibData> _data;
};

}  // namespace game::library

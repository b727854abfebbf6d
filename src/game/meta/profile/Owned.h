#pragma once
#include <algorithm>
#include <vector>

// Lists of what the player owns, such as pictures, one of which is chosen.
namespace game::meta {

template <class Item>
bool IsOwned(const std::vector<Item>& items, int id) {
    return std::ranges::find(items, id, &Item::id) != items.end();
}

template <class Item>
int GetChosen(const std::vector<Item>& items) {  // the id of the chosen item; 0: none is chosen
    const auto chosen = std::ranges::find(items, true, &Item::isChosen);
    return chosen == items.end() ? 0 : chosen->id;
}

// Chooses an item, which is owned from then on.
template <class Item>
void Choose(std::vector<Item>& items, int id) {
    if (!IsOwned(items, id)) items.push_back({.id = id});
    for (Item& item : items) item.isChosen = item.id == id;
}

}  // namespace game::meta

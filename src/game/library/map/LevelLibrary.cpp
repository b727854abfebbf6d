/*
 * Checks the levels of the map and keeps the usual ones in a list indexed by pointId, which is
 * rebuilt whenever OnItemsChanged runs.
 */
#include "game/library/map/LevelLibrary.h"

#include "base/Log.h"

namespace game::library {

LevelDifficulty LevelLibItem::Difficulty() const {
    if (difficulty < ELevelHardness::Easy || difficulty > ELevelHardness::Hard) throw std::out_of_range("difficulty");
    // The table counts from 1 and the game from 0, so Hard goes from 3 to 2. A difficulty left at
    // 0 has thrown above.
    return static_cast<LevelDifficulty>(static_cast<int>(difficulty) - 1);
}

bool LevelLibrary::IsValid(const std::vector<LevelLibItem>& items) const {
    constexpr int LongestMap = 100'000;  // the list by order has a place for each number up to the highest
    bool isValid = true;
    for (auto& item : items) {
        const bool isOnMap = item.pointId >= 0 && item.pointId < LongestMap;
        if (item.file.empty()) logs::Error("Уровень id{} - нет файла!", item.id);
        if (!isOnMap) logs::Error("level {}: there is no point {} on the map", item.id, item.pointId);
        // Goes on after a failure, so that each bad level is logged.
        isValid = isValid && isOnMap && !item.file.empty();
    }
    return isValid;
}

void LevelLibrary::OnItemsChanged() {
    _orderedLevels.clear();
    for (auto& item : EnumerateItems()) {
        if (!item->IsUsual()) continue;
        const auto place = static_cast<size_t>(item->pointId);
        // Levels 1, 2 and 4 give five places, with null at 0 and 3. If two share a number, the
        // later one stays.
        if (place >= _orderedLevels.size()) _orderedLevels.resize(place + 1);
        _orderedLevels[place] = item;
    }
}

}  // namespace game::library

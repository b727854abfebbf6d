#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/LevelType.h"
#include "game/shared/Rewards.h"

namespace game::library {

enum class ELevelHardness { Easy = 1, Medium = 2, Hard = 3 };
enum class LevelDifficulty { Easy = 0, Medium = 1, Hard = 2 };

struct LevelLibItem : BaseLibItem {
    struct TypeLevel {
        shared::LevelType typeLevel = shared::LevelType::Usual;
        int levelData = 0;  // for a bonus level the id of the usual level beside which it stands
        FIELDS(typeLevel, levelData)
    };

    std::string file;  // the file with the level's board
    int pointId = 0;   // the level's number on the map, from 1
    TypeLevel typeLevel;
    uint32_t size = 0;  // the file's size in bytes
    std::vector<shared::DropData> drop;
    ELevelHardness difficulty{};
    FIELDS_AFTER(BaseLibItem, file, pointId, typeLevel, size, drop, difficulty)

    bool IsUsual() const { return typeLevel.typeLevel != shared::LevelType::Event; }
    LevelDifficulty Difficulty() const;  // how hard the level is; throws if the table names no such difficulty
};

class LevelLibrary final : public BaseItemListLibrary<LevelLibrary, LevelLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    // The usual levels at the positions of their pointId; null where there is none.
    const Items& LevelsByOrder() const { return _orderedLevels; }
    bool IsValid(const std::vector<LevelLibItem>& items) const override;

protected:
    void OnItemsChanged() override;

private:
    Items _orderedLevels;
};

}  // namespace game::library

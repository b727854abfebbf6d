#pragma once
#include "base/Event.h"
#include "engine/scene/Component.h"
#include "game/match3scene/board/CellElements.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/chest/ChestMech.h"

namespace game::match3scene {

// On the template of a chest.
struct ChestElement final : engine::Component {
    void Fields(engine::FieldList& list) override;
    engine::Ref<engine::Object> treasure;  // the part of the chest that flies to the goal
};

class ChestMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _chestViewPool.GetInstance(parent); }
    M3GfxAnimation& GetBlow(engine::Object& parent) { return _blowViewPool.GetInstance(parent); }
    // The element's picture in a goal's counter, on a canvas.
    M3GfxImage& GetGoalElement(engine::Object& parent) { return _goalElementPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _chestViewPool{GetPrefab("Chest_Element")};
    ByActivationM3GfxAnimationPool _blowViewPool{GetPrefab("Chest_Explosion"), 1};
    M3GfxImagePool _goalElementPool{GetPrefab("Chest_GoalElement")};
};

class ChestMechView final : public MechView<match3::ChestMech>, public match3::IChestMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    void OnChestLevelChanged(match3::BoardCell* chestCell, int chestLevel) override;
    void OnChestDestroyed(match3::BoardCell* chestCell, bool forGoal) override;
    void OnOpened(const match3::BoardCell* chestCell);

    CellElements _elements;
    OrderedSet<const match3::BoardCell*> _opening;  // cells of chests whose treasure will fly to the goal
    Subscription _screen;
};

}  // namespace game::match3scene

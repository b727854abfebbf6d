#pragma once
#include "engine/motion/Tween.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/boost/BoostController.h"
#include "match3/mechs/boost/BroomBoost.h"

namespace game::match3scene {

class BroomBoostGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetBroom(engine::Object& parent) { return _broomPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _broomPool{GetPrefab("BroomBoos_Element")};
};

// Any touch of the board sets it off; the board then leads the broom from one patch of sand to the next.
class BroomBoostController final : public BoostController<match3::BroomBoost>, public match3::IBroomBoostListener {
public:
    ~BroomBoostController() override;

private:
    void OnTouched(const match3::GridCell& cell) override;
    void ShowBroom(match3::BoardCell* targetCell) override;
    void MoveBroom(match3::BoardCell* targetCell) override;
    void KillBroom() override;

    match3::GridCell _touchedCell;
    M3GfxAnimation* _broomAnim = nullptr;
    engine::Tween _tween;  // moves the broom
};

}  // namespace game::match3scene

#pragma once
#include <array>
#include <memory>

#include "engine/motion/Tween.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/mummy/MummyMech.h"

namespace game::match3scene {

class MummyMechGfx : M3GfxBlock {
public:
    M3GfxImage& GetBody(engine::Object& parent) { return _bodyPool.GetInstance(parent); }
    M3GfxImage& GetRope(engine::Object& parent) { return _ropePool.GetInstance(parent); }
    // A chain by its index: the four on the left from the top, then those on the right.
    M3GfxAnimation& GetChain(int index, engine::Object& parent);
    // The element's picture in a goal's counter, on a canvas.
    M3GfxImage& GetGoalElement(engine::Object& parent) { return _goalElementPool.GetInstance(parent); }

private:
    M3GfxImagePool _bodyPool{GetPrefab("Mummy_Body")};
    M3GfxImagePool _ropePool{GetPrefab("Mummy_Rope")};
    std::array<ByAnimatorM3GfxAnimationPool, 4> _chainPools{
        ByAnimatorM3GfxAnimationPool(GetPrefab("Mummy_FirstChain")),
        ByAnimatorM3GfxAnimationPool(GetPrefab("Mummy_SecondChain")),
        ByAnimatorM3GfxAnimationPool(GetPrefab("Mummy_ThirdChain")),
        ByAnimatorM3GfxAnimationPool(GetPrefab("Mummy_FourthChain"))};
    M3GfxImagePool _goalElementPool{GetPrefab("Mummy_GoalElement")};
};

// The place of one mummy, also when it has gone: an undo may bring it back, as another one of the model.
class MummyView final : public match3::IMummyListener {
public:
    MummyView(const match3::MummyMech& mech, match3::Mummy& mummy);
    ~MummyView();
    const match3::BoardCell* BodyCell() const { return _bodyCell; }
    void Forget() { _mummy = nullptr; }
    void Restore(match3::Mummy& mummy);

private:
    static constexpr int RowsAway = 10;  // so many rows above its place the mummy can't be seen

    void OnMummyChainDestroyed(match3::BoardCell* chainCell) override;
    void OnMummyDestroyed(bool forGoal) override;
    void OnMummyAppeared() override {
        if (!_announcement) _appearance.Complete();
    }
    void Attach(match3::Mummy& mummy);
    void ComeDown();
    void AddBody();
    void AddMissingChains();
    engine::Vec3 PlaceRowsBelow(int rows) const;

    const match3::MummyMech& _mech;
    const match3::BoardCell* const _bodyCell;  // the upper cell of the mummy's body
    match3::Mummy* _mummy = nullptr;
    M3GfxImage *_body = nullptr, *_rope = nullptr;
    std::array<M3GfxAnimation*, 8> _chains{};  // the chains that still hold; null where one is broken
    engine::Tween _appearance;
    Subscription _announcement;  // told when the level has been announced: until then the mummy waits above the board
};

class MummyMechView final : public MechView<match3::MummyMech> {
public:
    void PerformLoad() override;
    void PerformClear() override { _mummies.clear(); }
    void OnRevertTurnIsAboutToApply() override;
    void OnRevertTurnApplied() override;

private:
    std::vector<std::unique_ptr<MummyView>> _mummies;
};

}  // namespace game::match3scene

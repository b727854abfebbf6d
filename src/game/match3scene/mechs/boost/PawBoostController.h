#pragma once
#include <optional>

#include "base/InstanceOf.h"
#include "engine/motion/Tween.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/boost/BoostController.h"
#include "match3/mechs/boost/PawBoost.h"

namespace game::match3scene {

class TileView;

class PawBoostGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetPaw(engine::Object& parent) { return _pawPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _pawPool{GetPrefab("Paw_Element")};
};

// Takes the first touched tile, and throws it where the second one lies, which comes back the same way. The character
// beside the board is away meanwhile: the paw is its own.
class PawBoostController final : public BoostController<match3::PawBoost> {
public:
    // The paw that waits for touches, for the tutorial; null if there is none.
    static PawBoostController* CurrentInstance() { return InstanceOf<PawBoostController>::Current(); }
    static inline Event<> CurrentInstanceAssignedEvent;
    Event<> FirstCellSelectedEvent;

    // Only this cell can be chosen then, and not be given up.
    void SetOnlyAllowedPosForSelection(const match3::GridCell& pos) { _onlyAllowedPos = pos; }
    void ClearOnlyAllowedPosForSelection() { _onlyAllowedPos.reset(); }

    ~PawBoostController() override;
    void Start() override;

private:
    void OnTouched(const match3::GridCell& cell) override;
    void Take(const match3::GridCell& cell);
    void LetGo();
    void Swap(const match3::GridCell& from, const match3::GridCell& to);
    void EndSwap(const match3::GridCell& from, const match3::GridCell& to);

    InstanceOf<PawBoostController> _instance{this};
    std::optional<match3::GridCell> _fromPos, _onlyAllowedPos;
    M3GfxAnimation* _pawAnim = nullptr;
    engine::Sequence _swap;
};

}  // namespace game::match3scene

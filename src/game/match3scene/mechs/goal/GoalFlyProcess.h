#pragma once
#include "engine/motion/Tween.h"
#include "game/match3scene/gfx/M3GfxObject.h"
#include "match3/core/Grid.h"

namespace match3 {
struct Goal;
}

namespace game::match3scene {

// Something on its way from the board to the counter of a goal.
class GoalFlyProcess final : public IM3Poolable {
public:
    static constexpr float ANIM_DURATION = 1.3f;

    Life life;
    // What flies, from where and to where. It is told when it lands, and when it may be forgotten.
    engine::Vec2 FromWorldPosition;
    const match3::Goal* DestGoal = nullptr;
    M3GfxObject* FlyingObject = nullptr;
    int SourceTileId = 0;  // the tile that flies; 0 if it is something else
    match3::GridPoint SourcePos;
    std::function<void(GoalFlyProcess&)> onLanded, onFinished;

    // It may follow another one to the same goal. After landing it stays a while, hidden.
    void Start(float delay, GoalFlyProcess* targetToFollow, float holdFinalPositionDelay, float destScale);
    void ReportLanding();  // tells that this has landed, unless that was told before
    void ClearForPool() override;

private:
    void Fly(float destScale);
    void Follow(engine::Ref<engine::Object> aim, float destScale);
    void Land();

    engine::Tween _tween;
    float _holdFinalPositionDelay = 0;
    bool _hasLanded = false;
};

}  // namespace game::match3scene

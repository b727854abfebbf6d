#pragma once
#include <vector>

#include "engine/canvas/Rectangle.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "game/library/rewards/SpinLibrary.h"
#include "ui/components/rewards/DropGroup.h"

namespace ui {

// A reel of a slot machine: a few rewards that slide down, one slot at a time. Whoever leaves below comes back above,
// with the next reward of the list. It turns slowly by itself, or spins to a reward that was drawn.
class TWInfiniteScrollWithSnap final : public engine::Component {
public:
    using Rewards = std::vector<game::library::BaseSpinLibItem::Reward>;

    Event<> OnSpinBeginsToEnd;  // the reward has arrived; it still gives a little
    Event<> OnSpinDone;

    void Init(Rewards rewards);  // once
    void Spin(int rewardIndex);  // in the list that Init got
    void PlayIdle() { _isIdleSpinning = true; }
    void StopIdle() { _isIdleSpinning = false; }
    void Reset();  // stands still, each view in its slot

    void SetSpeed();  // of a spin, from its distance

    engine::Object* Mask() const { return _mask.Get(); }  // null if it has none
    void SetMask(bool show);
    void SetSplitter(bool show);

    void Fields(engine::FieldList& list) override;

private:
    void Update() override;
    void Place(DropGroup& view, float slot) const;
    void LoadNext(DropGroup& view);
    void FinishStep();
    void StopSpin();
    float StepHeight() const;

    int _spacing = 0, _firstElementpadding = 0;
    int _lapsCount = 3, _timeToSpin = 5;  // whole turns in a spin, and its seconds
    int _instantiationCount = 4;
    float _idleSpeed = 1;  // in slots a second
    std::shared_ptr<const engine::Template> _rewardTemplate;
    engine::Ref<engine::Object> _content, _mask, _splitter;

    Rewards _rewards;                                 // last first: they come from above
    std::vector<engine::Ref<DropGroup>> _spinnables;  // lowest first
    float _lerp = 0;                                  // of the way to the next slot
    float _speed = 0, _speedStart = 0, _spinTime = 0;
    int _distance = 0, _spinCount = 0;  // in slots: of this spin, and done
    int _itemIndex = 0;                 // of the reward that comes next
    bool _isSpinning = false, _isIdleSpinning = false;
    engine::Tween _bounce;
};

}  // namespace ui

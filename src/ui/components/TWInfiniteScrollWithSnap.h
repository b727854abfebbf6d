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

    Event<> OnSpinBeginsToEnd;  // the reward has arrived; the reel still swings a little
    Event<> OnSpinDone;

    void Init(Rewards rewards);  // sets the rewards; to be called once
    void Spin(int rewardIndex);  // spins to a reward, by its position in the list that Init got
    void PlayIdle() { _isIdleSpinning = true; }
    void StopIdle() { _isIdleSpinning = false; }
    void Reset();  // stops the reel, each view in its slot

    void SetSpeed();  // computes a spin's speeds from its distance

    engine::Object* Mask() const { return _mask.Get(); }  // the mask around the reel; null if it has none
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
    int _lapsCount = 3, _timeToSpin = 5;  // the whole turns of a spin, and how many seconds it takes
    int _instantiationCount = 4;
    float _idleSpeed = 1;  // how fast the reel turns by itself, in slots a second
    std::shared_ptr<const engine::Template> _rewardTemplate;
    engine::Ref<engine::Object> _content, _mask, _splitter;

    Rewards _rewards;                                 // the rewards, the last one first: they come from above
    std::vector<engine::Ref<DropGroup>> _spinnables;  // the views of rewards, the lowest first
    float _lerp = 0;                                  // the part of the way to the next slot that is done
    float _speed = 0, _speedStart = 0, _spinTime = 0;
    int _distance = 0, _spinCount = 0;  // how many slots this spin goes, and how many of them are done
    int _itemIndex = 0;                 // the position of the reward that comes next
    bool _isSpinning = false, _isIdleSpinning = false;
    engine::Tween _bounce;
};

}  // namespace ui

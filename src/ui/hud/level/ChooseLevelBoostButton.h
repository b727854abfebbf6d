#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/motion/Animator.h"
#include "game/library/shop/BoostLibrary.h"
#include "ui/framework/BaseButton.h"
#include "ui/framework/HintPopup.h"

namespace ui {

// A booster to be used during a level: ready, in the hand, at work, for sale, or of no use on this board.
class ChooseLevelBoostButton final : public BaseButton {
public:
    enum class State { Normal, Chosen, Disabled, NeedBuy, Usage };

    void Load(int boostId);  // shows the booster with that number of the board
    void ChangeState();      // shows the button as round and stock are now
    // The booster is at work: no tap counts until the next ChangeState.
    void SetUsageState() { _state = State::Usage; }
    State CurrentState() const { return _state; }

    void PrepareForAnimation();                        // hides the button until its Growth
    engine::Sequence Growth();                         // lets it grow to its size
    Event<ChooseLevelBoostButton&> ShowCompleteEvent;  // told when the button has its size

    int BoostId() const { return _boostId; }
    const game::library::Row<game::library::BoostLibItem>& Boost() const { return _boost; }
    void CheckShineAnim(bool shines) {
        _shineAnim->Play(shines && (_state == State::Normal || _state == State::NeedBuy) ? "light" : "off");
    }

    void Fields(engine::FieldList& list) override;

private:
    void AnimateHide() override;
    void PerformOnClick() override;
    State FindState(bool isOwned) const;

    engine::Ref<engine::Picture> _boostIcon;
    engine::Ref<engine::Label> _countLabel;
    // Marks: the booster is in the hand; it is for sale; it costs nothing in this level.
    engine::Ref<engine::Object> _useMark, _countMark, _infinityGO;
    engine::Ref<HintOnPointer> _hint;
    engine::Ref<engine::Animator> _shineAnim;
    int _boostId = 0;
    bool _infiniteMode = false;  // whether this level gives the booster away
    game::library::Row<game::library::BoostLibItem> _boost;
    State _state = State::Normal;
};

}  // namespace ui

#pragma once
#include "engine/motion/Animator.h"
#include "ui/framework/OnScreen.h"
#include "ui/framework/Panel.h"

namespace ui {

// The cat beside the board. After each turn it shows what it makes of the next one.
class LevelProfilePanel final : public Panel {
public:
    OnScreen<LevelProfilePanel> onScreen{this};
    engine::Ref<engine::Object> Bg;  // the part of the panel behind the cat, which stays lit while a booster is aimed

    enum class AnimType {
        Default,
        Idle,
        Unhappy,
        Happy,
        Curiosity,
        Cast,
        GoAwayHide,
        GoAwayShow,
        FearBomb,
        Snitch,
        Hat,
        Cup,
        Sadness,
        Delight
    };
    void ShowAnim(AnimType type);     // plays the cat's clip for that; a type without a clip changes nothing
    AnimType GetTurnResultEmotion();  // the cat's mood after a turn, by what threatens and by what the best move brings
    bool NeedShowSnitchBorn = false;  // whether a snitch has come since the last turn

    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    void OnSystemSetStable();

    engine::Ref<engine::Animator> _animator;
    int _turnsCount = 0;  // the turns that were left when the board last came to rest
};

}  // namespace ui

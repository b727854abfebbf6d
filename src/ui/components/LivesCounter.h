#pragma once
#include "engine/canvas/Label.h"

namespace ui {

// How many lives there are, on a heart; beside it when the next one comes, or how long they are endless. They come as
// they land: fewer while a reward still flies.
class LivesCounter final : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;

private:
    void LateUpdate() override;
    struct State {
        int count = -1;
        bool areFull = true, areInfinite = false;
        int secondsLeft = 0;  // seconds until the next life comes, or until lives are no longer endless
        bool operator==(const State&) const = default;
    };
    static State Current();
    void Show(const State& lives);

    engine::Ref<engine::Label> _count, _time;
    engine::Ref<engine::Object> _livesIcon, _infinityIcon, _plusIcon;
    State _shown;
};

}  // namespace ui

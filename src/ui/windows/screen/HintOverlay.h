#pragma once
#include <vector>

#include "core/Action.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/motion/Tween.h"

namespace ui {

// What there is to look at on the closed curtain: before a level a hint how to play it, otherwise the cat.
class HintOverlay final : public engine::Component {
public:
    void ShowHint(bool forLevel, core::Action onDone);
    void HideHint(core::Action onDone);
    void Fields(engine::FieldList& list) override;

private:
    void Animate(float opacity, engine::Tween scaling, float duration, core::Action onDone);

    std::vector<engine::Ref<engine::Object>> _hints;
    engine::Ref<engine::Object> _cat, _loaderText;
    engine::Ref<engine::OpacityGroup> _opacityGroup;
    engine::Tween _sequence;
};

}  // namespace ui

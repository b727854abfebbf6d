#pragma once
#include "base/Event.h"
#include "engine/canvas/Label.h"

namespace ui {

// What leaving or losing a level costs: a life, or nothing if lives were endless during it.
class LifePanel final : public engine::Component {
public:
    void Load();
    void Fields(engine::FieldList& list) override;

private:
    void Enabled() override;
    void Disabled() override { _ticks = nullptr; }
    void ShowTime();

    engine::Ref<engine::Object> _brokenHeart, _infinityHeart, _endless;
    engine::Ref<engine::Label> _infinityTimer;
    Subscription _ticks;
};

}  // namespace ui

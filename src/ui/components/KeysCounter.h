#pragma once
#include "base/Event.h"
#include "engine/canvas/Label.h"

namespace ui {

// Shows how many keys the player has; fewer while a reward still flies.
class KeysCounter final : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;

private:
    void Enabled() override;
    void Disabled() override { _changes = nullptr; }

    engine::Ref<engine::Label> _count;
    Subscription _changes;
};

}  // namespace ui

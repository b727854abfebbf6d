#pragma once
#include "base/Event.h"
#include "engine/canvas/Label.h"

namespace ui {

// Shows how many lives there are, or how long they are endless.
class LivesCounter final : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;

private:
    void Enabled() override;
    void Disabled() override { _changes.clear(); }
    void Show();

    engine::Ref<engine::Label> _count;
    engine::Ref<engine::Object> _livesIcon, _infinityIcon;
    Subscriptions _changes;
};

}  // namespace ui

#pragma once
#include "core/Action.h"
#include "engine/canvas/OpacityGroup.h"

namespace app {

// Covers the screen while one thing gives way to another. It is closed at first.
class Curtain final : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;
    void Close(core::Action onClosed);
    void Open();

private:
    engine::Ref<engine::OpacityGroup> _opacity;
    engine::Ref<engine::Object> _logo;
};

}  // namespace app

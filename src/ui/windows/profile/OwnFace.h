#pragma once
#include "ui/components/people/Portrait.h"

namespace ui {

// Keeps the portrait beside it as the player has chosen it last.
class OwnFace final : public engine::Component {
private:
    void Enabled() override;
    void Disabled() override { _changes.clear(); }
    void Show();

    Subscriptions _changes;
    Subscription _picture;  // a picture that is on its way
};

}  // namespace ui

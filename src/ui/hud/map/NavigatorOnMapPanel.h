#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/Panel.h"

namespace ui {

// Where a part of the map ends, an arrow leads on to its neighbour, as far as the player has come.
class NavigatorOnMapPanel final : public Panel {
public:
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    void SetArrows();

    engine::Ref<IconButton> _topButton, _bottomButton;
    Subscription _borders;
};

}  // namespace ui

#pragma once
#include "engine/canvas/Picture.h"

namespace ui {

// A clan's emblem on its shield, in the colours of its row in the table.
class ClanEmblem final : public engine::Component {
public:
    void Show(int iconId);  // shows that emblem; an id that isn't in the table looks like the first one
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Picture> _background, _icon;
};

}  // namespace ui

#pragma once
#include "engine/canvas/Label.h"
#include "ui/windows/level/ScrollOverlay.h"

namespace ui {

// After a won level: what the jar of keys holds now.
class PiggyLevelOverlay final : public ScrollOverlay {
public:
    void Load(core::Action onDone);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _bows;
};

void ShowPiggyLevelOverlay(core::Action onDone);

}  // namespace ui

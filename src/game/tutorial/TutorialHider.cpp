#include "game/tutorial/TutorialHider.h"

#include "ui/framework/TutorialLayers.h"

namespace game::tutorial {

void TutorialHider::Show(std::vector<ui::TutorialHiderHole> holes) {
    _holes = std::move(holes);
    engine::TexturePicture& image = ui::TutorialLayers::Instance()->Hider();
    if (!_mask) {
        _mask = std::make_unique<ui::ScreenMask>();
        _mask->ShowOn(image);
    }
    _mask->Clear();
    _mask->Paint([this](engine::Painter& painter) {
        for (const auto& hole : _holes) hole.Stamp(painter);
    });
    image.object.SetActive(true);
}

void TutorialHider::TryHide() {
    if (auto* layers = ui::TutorialLayers::Instance()) layers->Hider().object.SetActive(false);
}

}  // namespace game::tutorial

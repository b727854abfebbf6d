#pragma once
#include "base/InstanceOf.h"
#include "engine/canvas/Picture.h"

namespace ui {

// What the canvas has for the tutorial.
class TutorialLayers final : public engine::Component {
public:
    static TutorialLayers* Instance() { return InstanceOf<TutorialLayers>::Current(); }

    engine::TexturePicture& Hider() const { return *_hider; }        // the picture that dims the screen
    engine::Object& ContentLayer() const { return *_contentLayer; }  // the layer above that picture
    // What keeps touches from board and map.
    engine::Object& NonGuiInteractionLocker() const { return *_nonGuiInteractionLocker; }

    void Fields(engine::FieldList& list) override;

private:
    InstanceOf<TutorialLayers> _instance{this};
    engine::Ref<engine::TexturePicture> _hider;
    engine::Ref<engine::Object> _contentLayer, _nonGuiInteractionLocker;
};

}  // namespace ui

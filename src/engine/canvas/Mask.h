#pragma once
#include "engine/canvas/Rectangle.h"

namespace engine {

// Cuts off what the children show outside its rectangle, or outside the picture on the same object. Pointers find them
// within the rectangle only.
class Mask : public CanvasPart {
public:
    Mask();
    void Fields(FieldList& list) override;

private:
    friend class Canvas;
    // Cuts off by the picture on the same object, as opaque as that is; the picture itself isn't drawn then.
    bool _byPicture = false;
};

}  // namespace engine

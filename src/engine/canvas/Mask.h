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
    bool _byPicture = false;  // as opaque as the picture is; the picture itself isn't drawn then
};

}  // namespace engine

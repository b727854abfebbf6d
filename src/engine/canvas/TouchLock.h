#pragma once
#include "engine/canvas/Rectangle.h"

namespace engine {

// Keeps pointers from an object and all below it as long as somebody wants that. It says nothing of what an
// OpacityGroup there allows, so both can change at any time.
class TouchLock : public CanvasPart {
public:
    static constexpr bool isOnlyOne = true;
    TouchLock();

    void Hold() { ++_holders; }
    void Release() { --_holders; }
    bool IsHeld() const { return _holders > 0; }

private:
    int _holders = 0;
};

}  // namespace engine

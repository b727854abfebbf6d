#pragma once
#include "engine/canvas/Rectangle.h"

namespace engine {

// Rules for an object and all below it. Groups inside each other add up.
class OpacityGroup : public CanvasPart {
public:
    static constexpr bool isOnlyOne = true;
    OpacityGroup();

    float Opacity() const { return _opacity; }
    void SetOpacity(float opacity) { _opacity = opacity; }
    // Whether controls below work. Other components that listen to pointers hear them all the same.
    bool Interactive() const { return _interactive; }
    void SetInteractive(bool interactive) { _interactive = interactive; }
    // Whether pointers find anything here, or only what lies behind.
    bool CatchesInput() const { return _catchesInput; }
    void SetCatchesInput(bool catches) { _catchesInput = catches; }

    // What the groups of an object and of all above it make together.
    static float Opacity(const Object* object);
    static bool Interactive(const Object* object);
    static bool CatchesInput(const Object* object);

    void Fields(FieldList& list) override;

private:
    template <class F>
    static void EachAbove(const Object* object, F visit);

    float _opacity = 1;
    bool _interactive = true, _catchesInput = true;
};

}  // namespace engine

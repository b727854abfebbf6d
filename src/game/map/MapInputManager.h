#pragma once
#include "base/Event.h"
#include "engine/input/Input.h"
#include "engine/scene/Component.h"

namespace game::map {

// Tells of fingers on the map, with the node or statue below them. Those that touch nothing of the kind aren't told of.
class MapInputManager final : public engine::Component {
public:
    static inline Event<engine::Object&> OnMapTap, OnFingerDown;  // not told where something lies above the map
    static inline Event<> OnFingerUp;

private:
    void Created() override;
    static void Tell(const Event<engine::Object&>& event, const engine::Pointer& finger);
};

}  // namespace game::map

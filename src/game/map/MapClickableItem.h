#pragma once
#include "base/Event.h"
#include "engine/canvas/Pointers.h"
#include "engine/scene/Component.h"

namespace game::map {

// A level's node or a statue. A tap opens it; a drag that begins on it scrolls the map, and isn't a tap of any finger
// that was down meanwhile.
class MapClickableItem : public engine::Component,
                         public engine::PointerEnterHandler,
                         public engine::PointerClickHandler,
                         public engine::DragHandler {
public:
    Event<> OnClickEvent;

    // Twice after each level: Show stands as the player left the map, OnUpdate plays what has changed since.
    virtual void Show() = 0;
    virtual void OnUpdate() = 0;
    virtual void OnClick() = 0;
    void Lock(bool locked);  // `locked`: pointers don't find the item

    engine::Vec2 Place() const { return object.transform.WorldPosition().xy(); }

    void OnPointerEnter(const engine::PointerEvent&) override {}
    void OnPointerClick(const engine::PointerEvent&) override;
    void OnMayDrag(const engine::PointerEvent&) override;
    void OnDrag(const engine::PointerEvent&) override;
    void OnEndDrag(const engine::PointerEvent&) override;

private:
    int _movesBefore = 0;  // those of all drags, when it was last pressed
};

}  // namespace game::map

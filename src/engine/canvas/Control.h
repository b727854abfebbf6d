#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Pointers.h"

namespace engine {

// What the player works with. Its picture takes a tint for each state.
class Control : public CanvasPart,
                public PointerEnterHandler,
                public PointerExitHandler,
                public PointerDownHandler,
                public PointerUpHandler {
public:
    struct Tints {
        Color normal, over, pressed{0.8f, 0.8f, 0.8f, 1}, disabled{0.8f, 0.8f, 0.8f, 0.5f};
        float fade = 0.1f;  // seconds from one to the next
    };

    bool IsInteractive() const;  // by itself and by all opacity groups above
    void SetInteractive(bool interactive) { _interactive = interactive; }
    const Tints& StateTints() const { return _tints; }
    void SetStateTints(const Tints& tints) {
        _tints = tints;
        _way = 0;
    }
    void SetTarget(Graphic* target) { _target = target; }  // that takes the tints, instead of the picture beside it

    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

    void Fields(FieldList& list) override;

protected:
    void Enabled() override;
    void LateUpdate() override;

private:
    const Color& Wanted() const;

    Tints _tints;
    Ref<Graphic> _target;
    const Color* _toward = nullptr;  // the tint of the state that it is in
    Color _from, _tint;
    float _way = 0;  // from one to the other: 0 to 1
    bool _interactive = true, _over = false, _pressed = false;
};

}  // namespace engine

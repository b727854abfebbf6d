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
        float fade = 0.1f;  // how many seconds a tint takes to the next one
    };

    bool IsInteractive() const;  // whether the control itself and all opacity groups above it allow its use
    void SetInteractive(bool interactive) { _interactive = interactive; }
    const Tints& StateTints() const { return _tints; }
    // Which graphic takes the tints, in place of the one beside the control.
    void SetTarget(Graphic* target) { _target = target; }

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
    const Color* _toward = nullptr;  // the tint of the control's state, towards which its picture changes
    Color _from, _tint;
    float _way = 0;  // how far the picture is on its way from the old tint to the new one: 0 to 1
    bool _interactive = true, _over = false, _pressed = false;
};

}  // namespace engine

#pragma once
#include "base/InstanceOf.h"
#include "engine/canvas/Label.h"
#include "ui/windows/screen/HintOverlay.h"

namespace ui {

// The curtain that covers the screen while one scene gives way to another. Whoever has closed it waits for `onDone`
// before opening it. A window that comes up meanwhile stands above it.
class LoaderOverlay final : public engine::Component {
public:
    enum class EType { Match3, Map };  // the kind of scene that is being prepared

    // Closes the curtain; `onDone` comes once nothing else can be seen.
    static void CloseLoader(EType type, core::Action onDone);
    static void CloseAtOnce(EType type);               // closes the curtain without a fade, before the first scene
    static void OpenLoader(core::Action onDone = {});  // opens the curtain; `onDone` is called at once
    static bool IsSeen();                              // whether the curtain is seen, also while it fades

    void Fields(engine::FieldList& list) override;

private:
    static LoaderOverlay& Instance();  // the one curtain, made when it is first asked for
    void Created() override;
    void FitToScreen();
    void CloseAll(EType type, const core::Action& onDone);
    void OpenAll(const core::Action& onDone);
    void FadeTo(float opacity, core::Action onDone);

    InstanceOf<LoaderOverlay> _instance{this};
    engine::Ref<HintOverlay> _hintOverlay;
    engine::Ref<engine::Label> _loaderText;
    engine::Ref<engine::OpacityGroup> _bg;
    engine::Ref<engine::Object> _verticalBG, _horizontalBG;
    engine::Tween _fade;
};

}  // namespace ui

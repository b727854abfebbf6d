#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// For games in a browser: asks for patience. Whoever has opened it closes it.
class WebGLWaitForResponseWindow final : public Window {
public:
    struct WebGLWaitForResponseWindowArgs final : IWindowArgs {
        std::string Title, Subtitle;
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _title, _subtitle;
};

WebGLWaitForResponseWindow& OpenWebGLWaitForResponseWindow(const std::string& title, const std::string& subtitle,
                                                           core::Action onDone = {});

}  // namespace ui

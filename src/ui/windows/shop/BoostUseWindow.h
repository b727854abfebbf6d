#pragma once
#include "engine/canvas/Picture.h"
#include "game/library/shop/BoostLibrary.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Shows a booster that the player may use now.
class BoostUseWindow final : public Window {
public:
    void Offer(const game::library::BoostLibItem& boost, core::Action callback);
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    engine::Ref<SimpleTextButton> _acceptBtn;
    engine::Ref<engine::Picture> _boostImage;
};

// `callback` is called once the window has gone.
BoostUseWindow& OpenBoostUseWindow(const game::library::BoostLibItem& boost, bool useQueue = true,
                                   engine::Object* opener = nullptr, core::Action callback = {});

}  // namespace ui

/*
 * Declares the window in which a clan's emblem is picked, its items and the function that opens
 * it.
 */
#pragma once
#include "engine/canvas/Label.h"
#include "engine/scene/Template.h"
#include "ui/components/people/ClanEmblem.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

class ClanGeraldItem final : public engine::Component {
public:
    void Load(int iconId, core::Action onChosen);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<ClanEmblem> _emblem;
    engine::Ref<BaseButton> _iconButton;
    // Kept as a member, so that the subscription lasts as long as the item.
    Subscription _click;
};

// All emblems that a clan may have. A tap chooses one.
class ClanGeraldWindow final : public Window {
public:
    struct ClanGeraldWindowArgs final : IWindowArgs {
        std::function<void(int)> OnGeraldChose;
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void Choose(int iconId);

    engine::Ref<engine::Label> _title;
    engine::Ref<engine::Object> _content;
    std::shared_ptr<const engine::Template> _item;
    // Empty once a choice has been reported.
    std::function<void(int)> _onGeraldChose;
};

// The callback gets the icon's id, and is not called if the window closes without a choice.
void OpenClanGeraldWindow(std::function<void(int)> onChosen, bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui

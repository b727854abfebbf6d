#pragma once
#include "engine/canvas/Label.h"
#include "game/shared/UserData.h"
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/InfiniteScroll.h"

namespace ui {

// A life that somebody has sent.
class PostLivesItem final : public engine::Component {
public:
    void Load(const game::shared::UserMail& mail);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<SimpleTextButton> _getButton;
    engine::Ref<engine::Label> _senderName, _presentLabel;
    Subscription _click;
};

// The player's mail.
class PostWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void ShowMails();

    engine::Ref<engine::Label> _title;
    engine::Ref<IconButton> _closeBtn;
    engine::Ref<SimpleTextButton> _takeAllBtn;
    engine::Ref<InfiniteScroll> _scroll;
};

void OpenPostWindow(bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui

/*
 * Declares the mail window and its opener. The window keeps no mails itself: the scroll asks for a
 * row, and Fill reads the matching mail from MailController.
 */
#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/InfiniteScroll.h"

namespace ui {

// The player's mail.
class PostWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void ShowMails();
    // An index past the last mail leaves the row unchanged.
    void Fill(size_t index, engine::Object& row);

    engine::Ref<engine::Label> _title;
    engine::Ref<SimpleTextButton> _takeAllBtn;
    engine::Ref<InfiniteScroll> _scroll;
    std::string _trySendFakeMailUserUid;  // the friend whose letter was answered last
};

void OpenPostWindow(bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui

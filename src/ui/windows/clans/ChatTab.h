#pragma once
#include "engine/canvas/ScrollView.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/people/ClanEmblem.h"
#include "ui/framework/HintPopup.h"
#include "ui/windows/clans/ClanChatMessage.h"
#include "ui/windows/clans/ClanTab.h"

namespace ui {

// What the clan says, a line to say something oneself, and the button that asks for lives.
class ChatTab final : public ClanTab {
public:
    void Load(const IWindowArgs& args) override;
    void UpdateData() override;
    void UpdateMain() override;  // keeps what is typed
    void Fields(engine::FieldList& list) override;

private:
    void Enabled() override;
    void AttachListeners() override;
    void Update() override;

    void ShowMessages();
    void UpdateRows();
    void ShowNewest();
    void OnTyped(std::string text);
    void OnSendMessageClick();
    void ShowUnheard();
    void OnAskLivesBtnClick();
    void SetButtons();
    void ShowWait();

    engine::Ref<engine::Label> _clanLabel, _onlineLabel, _writeMessageLabel, _canAskLifeLabel, _cantAskLifeLabel;
    engine::Ref<engine::InputField> _writeMessageValue;
    engine::Ref<SimpleTextButton> _sendBtn;
    engine::Ref<HintOnPointer> _sendBtnHint;
    engine::Ref<ClanEmblem> _emblem;
    engine::Ref<IconButton> _askLivesBtn;
    engine::Ref<engine::ScrollView> _scrollRect;
    std::shared_ptr<const engine::Template> _clanChatMessage;

    std::vector<engine::Ref<ClanChatMessage>> _rows;
    // When the player may ask for lives again, on the server's clock; below 0: it isn't known yet.
    int64_t _mayAskAt = -1;
    int64_t _shownWait = -1;
};

}  // namespace ui

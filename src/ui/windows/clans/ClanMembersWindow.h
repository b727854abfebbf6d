#pragma once
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/InfiniteScroll.h"
#include "ui/windows/clans/MemberClanItem.h"

namespace ui {

class ClanMembersBaseWindow;

// What is to become of a member when all is saved.
struct ClanMemberChangeStruct {
    MemberClanItem::Member Member;
    int Rank;
    bool InClan = true;
};

class ClanMembersWindowItem final : public engine::Component {
public:
    void Load(ClanMembersBaseWindow& window, ClanMemberChangeStruct& member, int index);
    void Redraw();
    void Fields(engine::FieldList& list) override;

private:
    void Upgrade();
    void ChangeRank(int by);
    void SetButtons();

    engine::Ref<MemberClanItem> _row;
    engine::Ref<engine::Label> _rankNameValue;
    engine::Ref<engine::Picture> _bg;
    engine::Ref<IconButton> _downgradeBtn, _upgradeBtn, _kickBtn;
    engine::Color _normalColor, _upColor, _downColor, _kickColor, _normalItemColor;
    engine::Ref<ClanMembersBaseWindow> _window;
    ClanMemberChangeStruct* _member = nullptr;  // the member's entry in the window's list of changes
    Subscriptions _clicks;
};

// What the head and the deputies change in the ranks: nothing of it happens before it is saved.
class ClanMembersBaseWindow final : public OrientableWindow {
public:
    std::vector<ClanMemberChangeStruct> members;

    void Load(const IWindowArgs& args) override;
    int NewHeadUid() const { return _newHeadUid; }
    void SetNewHeadUid(int uid);
    void OnSaveClick();

private:
    void SendNewHead();

    int _newHeadUid = 0;  // who becomes the head; 0: the head stays
    size_t _unanswered = 0;
};

class ClanMembersWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void UpdateButtons();
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    ClanMembersBaseWindow& Base() { return dynamic_cast<ClanMembersBaseWindow&>(Root()); }

    engine::Ref<InfiniteScroll> _scroll;
    engine::Ref<engine::Label> _titleLabel, _descriptionLabel;
    engine::Ref<SimpleTextButton> _saveBtn;
};

void OpenClanMembersWindow(bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui

#pragma once
#include "engine/canvas/Label.h"
#include "game/meta/clans/ClanController.h"
#include "ui/components/TextBackgroundButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/OnScreen.h"
#include "ui/framework/PanelTab.h"

namespace ui {

enum class ClanWindowTabType { None, Settings, Clans, FindInClan, Chat, Team, Create, FindNoClan };

// What a player has typed and chosen on a page, but not sent yet. It survives a turned screen, not another page.
struct TabsSaveStruct {
    enum class InputType { None, Name, Description, Lvl };  // which field is being edited
    struct FindTab {
        bool SetNameInProgress = false;
        std::string ProgressName;
    };
    struct ChatTab {
        bool MessageInProgress = false;
        std::string ProgressMessage;
        std::vector<std::string> Unheard;  // lines that didn't arrive: ProgressMessage begins with them
    };
    struct ClanForm {
        std::string ClanName, ClanDescription;
        int RequiredLevel = 1, GeraldId = 1;
        bool IsPrivate = false;
        InputType Editing = InputType::None;
    };
    FindTab FindClanTabSaveStruct;
    ChatTab ChatTabSaveStuct;
    ClanForm CreateClanTabSaveStruct;
    // What is chosen for the clan's settings; none: nothing has been changed.
    std::optional<ClanForm> SettingsClanTabSaveStruct;
};

class ClansWindow;

// What both twins of the clans' window share. Answers of the server come here: rows and pages may be gone by then.
class ClansBaseWindow final : public OrientableWindow {
public:
    void Load(const IWindowArgs& args) override;

    void UpdateData();  // asks for the clan, and goes on with a page that fits
    bool IsLoaded() const { return _loadCompleted; }
    ClanWindowTabType ActiveTabType() const { return _activeTabType; }
    void SetActiveTabType(ClanWindowTabType type);
    void ShowTab(ClanWindowTabType type);  // shows that page in the twin that is seen
    void RedrawTab();                      // fills the page anew after something else was chosen for it
    TabsSaveStruct& SaveStruct() { return _saveStruct; }
    // What founds or changes a clan goes once, whichever twin is seen.
    bool BeginSending() { return !std::exchange(_isSending, true); }
    void EndSending() { _isSending = false; }

private:
    void BeginShow() override;
    void ShowAfterOrientation() override;
    ClansWindow& Seen() const;
    void OnRefreshed();
    void CheckActiveTab();
    void FollowClan(const game::meta::ClanController::Clan* before, const game::meta::ClanController::Clan& now);

    ClanWindowTabType _activeTabType = ClanWindowTabType::None;
    bool _loadCompleted = false, _isSending = false;
    int _refreshes = 0;  // how often the clan was asked for: only the last answer counts
    TabsSaveStruct _saveStruct;
};

// The player's clan with its chat, its members and its settings; or the way into one.
class ClansWindow final : public Window {
public:
    OnScreen<ClansWindow> onScreen{this};

    void Load(const IWindowArgs& args) override;
    void ShowCurrentTab();
    void RecordTab(ClanWindowTabType type) const;  // tells analytics that the player goes to that page
    void RedrawTab();
    void HideThrobber() { _loadingThrobber->SetActive(false); }
    PanelTab& ClansListTab() const { return *_clansListTab; }
    void Fields(engine::FieldList& list) override;

private:
    struct Page {
        engine::Ref<PanelTab> tab;
        engine::Ref<TextBackgroundButton> button;
        const char* logged;  // the page's name in analytics; null: they don't hear of it
    };
    void AttachListeners() override;
    Page PageOf(ClanWindowTabType type) const;
    void WriteTexts();
    void OnTabClick(ClanWindowTabType type);
    bool TrySetActiveTab(ClanWindowTabType type);
    ClansBaseWindow& Base() { return dynamic_cast<ClansBaseWindow&>(Root()); }

    engine::Ref<engine::Label> _title;
    engine::Ref<TextBackgroundButton> _chatBtn, _findBtnInClan, _findBtnNotInClan, _clansBtn, _teamBtn, _createBtn;
    engine::Ref<engine::Object> _inClanBlock, _notInClanBlock;
    engine::Ref<PanelTab> _settingsTab, _clansListTab, _findClanTab, _chatTab, _teamTab, _clanCreateTab;
    engine::Ref<engine::Object> _clanLocked, _loadingThrobber;
    engine::Ref<engine::Label> _label, _beat, _level20, _toUnlock, _teams, _createOrJoin, _heartText, _chatText;
    engine::Ref<PanelTab> _activeTab;
};

ClansWindow& OpenClansWindow(core::Action onClosed = {}, bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui

#pragma once
#include "engine/canvas/InputField.h"
#include "game/library/texts/ClanTexts.h"
#include "ui/framework/TextPopup.h"
#include "ui/windows/clans/ClansWindow.h"

namespace ui {

// The base of the pages of the clans' window. A page is filled whenever it comes up.
class ClanTab : public PanelTab {
public:
    void Load(const IWindowArgs&) override {}

protected:
    using Clan = game::meta::ClanController::Clan;
    using Texts = game::library::ClanPanelTexts::Clan;

    void Enabled() override { AttachListeners(); }
    void Disabled() override { listeners.clear(); }
    virtual void AttachListeners() {}

    ClansBaseWindow& Base() const { return *object.GetInParents<ClansBaseWindow>(); }
    TabsSaveStruct& SaveStruct() const { return Base().SaveStruct(); }
    static game::meta::ClanController& Clans() { return *game::meta::ClanController::Instance(); }
    const Texts& Locale();

    void UpdateOnceItStands();  // lists on a page are ready after the page itself

    Subscriptions listeners;

private:
    std::shared_ptr<const game::library::ClanPanelTexts> _texts;
};

// A text such as "5/30": so many members, of those who may be in a clan.
std::string OfMostMembers(int count);

}  // namespace ui

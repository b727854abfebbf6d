/*
 * Fills a window with one item for each icon in the library and reports the chosen one to whoever
 * opened it. The callback travels in the window's arguments, is kept by Load and is used up by
 * Choose.
 */
#include "ui/windows/clans/ClanGeraldWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/social/ClanIconLibrary.h"
#include "game/library/texts/ClanTexts.h"

namespace ui {

COMPONENT(ClanGeraldItem, Component, _emblem, _iconButton)
COMPONENT(ClanGeraldWindow, Window, _title, _content, _item)

void ClanGeraldItem::Load(int iconId, core::Action onChosen) {
    // Loading an item again replaces its subscription, so a tap runs one action.
    _emblem->Show(iconId);
    _click = _iconButton->OnClick.Add([onChosen = std::move(onChosen)](auto&) { onChosen(); });
}

void ClanGeraldWindow::Load(const IWindowArgs& args) {
    _onGeraldChose = dynamic_cast<const ClanGeraldWindowArgs&>(args).OnGeraldChose;
    _title->SetText(Texts<game::library::ClanTexts>().clanGerald.title);
    for (const auto& icon : game::library::ClanIconLibrary::Instance()->EnumerateItems())
        _item->Instantiate(*_content).Get<ClanGeraldItem>()->Load(icon->id, [this, id = icon->id] { Choose(id); });
}

void ClanGeraldWindow::Choose(int iconId) {
    // The callback is taken out before it runs, so a second tap cannot report another choice.
    // Without one, the window just closes.
    if (const auto onChosen = std::exchange(_onGeraldChose, {})) onChosen(iconId);
    Close();
}

void OpenClanGeraldWindow(std::function<void(int)> onChosen, bool useQueue, engine::Object* opener) {
    ClanGeraldWindow::ClanGeraldWindowArgs args;
    args.OnGeraldChose = std::move(onChosen);
    GameWindowManager::OpenWindow<ClanGeraldWindow>("ClanGeraldWindow", args, useQueue, opener);
}

}  // namespace ui

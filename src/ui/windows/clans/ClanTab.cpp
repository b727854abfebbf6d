/*
 * Gives the clans' pages their texts and fills them a moment after they come up.
 */
#include "ui/windows/clans/ClanTab.h"

#include "game/library/ControlLibrary.h"

namespace ui {

const ClanTab::Texts& ClanTab::Locale() {
    // Loaded once and kept, so the returned reference holds while the page lives.
    if (!_texts) _texts = game::library::Texts<game::library::ClanPanelTexts>();
    return _texts->clan;
}

void ClanTab::UpdateOnceItStands() {
    const auto update = [this] {
        // The page may have been turned off before the call comes.
        if (IsRunning()) UpdateData();
    };
    engine::DelayedCall(0, update).SetOwner(this);  // before the frame is drawn
}

std::string OfMostMembers(int count) {
    return fmt::format("{}/{}", count, game::library::ControlLibrary::Instance()->Client()->clan.maxMembersCount);
}

}  // namespace ui

#include "ui/windows/clans/ClanTab.h"

#include "game/library/ControlLibrary.h"

namespace ui {

const ClanTab::Texts& ClanTab::Locale() {
    if (!_texts) _texts = game::library::Texts<game::library::ClanPanelTexts>();
    return _texts->clan;
}

void ClanTab::UpdateOnceItStands() {
    const auto update = [this] {
        if (IsRunning()) UpdateData();
    };
    core::Juggler::InvokeAfterWaitFrame(this, update, 0);
}

void ClanTab::GoOnEditing(engine::InputField& field) {
    constexpr float OnceItStands = 0.5f;
    field.Select();
    core::Juggler::Invoke(&field, OnceItStands, [&field] {
        if (field.IsRunning()) field.Activate();
    });
}

std::string OfMostMembers(int count) {
    return fmt::format("{}/{}", count, game::library::ControlLibrary::Instance()->Client()->clan.maxMembersCount);
}

}  // namespace ui

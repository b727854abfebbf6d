#include "ui/windows/profile/ClanCard.h"

#include <algorithm>

#include "base/TypedText.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/ClanTexts.h"
#include "ui/components/people/TypedLabel.h"

namespace ui {

COMPONENT(ClanCard, Component, _clanName, _clanRank, _clanStars, _emblem)

void ClanCard::Show(const game::server::ClanGetCurrentResponse& clan, int64_t uid) {
    const auto& texts = game::library::Texts<game::library::ClanPanelTexts>()->clan.clanInfo;
    const std::string* ranks[] = {&texts.memberRank0, &texts.memberRank1, &texts.memberRank2};
    const auto member =
        std::ranges::find_if(clan.members, [uid](const auto& one) { return one.uid >= 0 && one.uid == uid; });
    const bool isKnown = member != clan.members.end() && member->rank >= 0 && member->rank <= 2;
    ShowName(*_clanName, text::OfPlayer(clan.title, 32));
    _clanRank->SetText(isKnown ? *ranks[member->rank] : "#unknown");
    _clanStars->SetText(std::to_string(clan.rate));
    _emblem->Show(clan.icon);
}

}  // namespace ui

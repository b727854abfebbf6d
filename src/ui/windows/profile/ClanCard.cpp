/*
 * Shows a clan's name, rank, stars and emblem on a profile, with the rank looked up among the
 * clan's members.
 */
#include "ui/windows/profile/ClanCard.h"

#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/shared/NameOf.h"
#include "ui/components/people/TypedLabel.h"
#include "ui/windows/clans/MemberClanItem.h"

namespace ui {

COMPONENT(ClanCard, Component, _clanName, _clanRank, _clanStars, _emblem)

void ClanCard::Show(const game::server::ClanGetCurrentResponse& clan, int64_t uid) {
    // A negative uid matches nobody; whoever isn't found gets the rank name for -1 instead of a
    // read past the list's end.
    const auto member =
        std::ranges::find_if(clan.members, [uid](const auto& one) { return one.uid >= 0 && one.uid == uid; });
    constexpr int Unknown = -1;
    ShowName(*_clanName, game::shared::ClanNameOf(clan.title));
    _clanRank->SetText(RankName(member == clan.members.end() ? Unknown : member->rank));
    _clanStars->SetText(std::to_string(clan.rate));
    _emblem->Show(clan.icon);
}

}  // namespace ui

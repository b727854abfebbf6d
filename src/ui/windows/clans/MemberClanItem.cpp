/*
 * Fills one row of a clan's member list. Load writes a member's name, rank, rating and level into
 * the labels, and ShowPlace picks between a picture with a number and a plain number. The place
 * comes from the row's index, so the caller has to pass members that are sorted already.
 */
#include "ui/windows/clans/MemberClanItem.h"

#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/shared/NameOf.h"
#include "ui/components/people/TypedLabel.h"

namespace ui {

COMPONENT(MemberClanItem, Component, _playerNameValue, Optional(_rankNameValue), Optional(_currentStarsValue),
          Optional(_currentLevelValue), _rank, _topRank, _rankImage, _rankDesign, _button)

std::string RankName(int rank) {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->panels.clan.clanInfo;
    switch (rank) {
        case 0: return texts.memberRank0;
        case 1: return texts.memberRank1;
        case 2: return texts.memberRank2;
        default: return "#unknown";
    }
}

void MemberClanItem::Load(const Member& member, int index, void (*onTap)(int uid)) {
    ShowPlace(index + 1);
    ShowName(*_playerNameValue, game::shared::NameOf(member.name, member.uid));
    // This label and the next two are declared Optional above, so a layout without room for them
    // leaves them null and they are skipped.
    if (_rankNameValue) _rankNameValue->SetText(RankName(member.rank));
    if (_currentStarsValue) _currentStarsValue->SetText(std::to_string(member.rate));
    if (_currentLevelValue) _currentLevelValue->SetText(std::to_string(member.level));
    if (onTap) _click = _button->OnClick.Add([onTap, uid = member.uid](auto&) { onTap(uid); });
}

// With three pictures, index 2 gives place 3 and _rankDesign[2], while index 3 gives place 4 and
// the plain label.
void MemberClanItem::ShowPlace(int place) {
    const bool isTop = place <= static_cast<int>(_rankDesign.size());
    _rankImage->object.SetActive(isTop);
    _rank->object.SetActive(!isTop);
    if (isTop) _rankImage->SetSprite(_rankDesign[static_cast<size_t>(place - 1)]);
    (isTop ? _topRank : _rank)->SetText(std::to_string(place));
}

}  // namespace ui

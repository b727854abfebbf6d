/*
 * Declares the page of the player's clan and the card on it; the page keeps the clan it last drew,
 * so that later changes can be compared with it.
 */
#pragma once
#include "ui/components/SimpleTextButton.h"
#include "ui/components/people/ClanEmblem.h"
#include "ui/framework/InfiniteScroll.h"
#include "ui/windows/clans/ClanTab.h"

namespace ui {

// A clan's emblem, its figures and what it says of itself.
class ClanFigures final : public engine::Component {
public:
    void Load(const game::server::ClanGetCurrentResponse& clan, int members);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<ClanEmblem> _emblem;
    engine::Ref<engine::Label> _clanLabel, _clanDescription, _teamScoreLabel, _teamScoreValue, _weeklyDonateLabel,
        _weeklyDonateValue, _requiredLvlLabel, _requiredLvlValue, _teamTypeLabel, _teamTypeValue, _membersLabel,
        _membersValue;
};

// The player's clan with its members, the strongest first.
class TeamTab final : public ClanTab {
public:
    void Load(const IWindowArgs& args) override;
    void UpdateData() override;
    void Fields(engine::FieldList& list) override;

private:
    void Enabled() override;
    void AttachListeners() override;
    void FollowClan();
    void OnLeaveClanClick();
    void Leave();

    engine::Ref<ClanFigures> _card;
    engine::Ref<InfiniteScroll> _scroll;
    engine::Ref<SimpleTextButton> _settingsBtn, _leaveBtn;
    // Null from the moment the page is enabled until its next UpdateData, which takes that as the
    // sign to start the list from scratch.
    std::shared_ptr<const Clan> _shown;
    // A sorted copy of the members in _shown; rows find their member here by index.
    std::vector<Clan::Member> _members;
};

}  // namespace ui

/*
 * Declares a row that shows one clan and two pages that list such rows, one with offered clans and
 * one with a search by name. Each page keeps its own vector of clans, and the row copies what it
 * needs from an entry when it is filled.
 */
#pragma once
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/people/ClanEmblem.h"
#include "ui/framework/InfiniteScroll.h"
#include "ui/windows/clans/ClanTab.h"

namespace ui {

// A clan in a list. Its button shows more of it.
class ClanItem final : public engine::Component {
public:
    using FoundClan = game::server::ClanFindResponse::FoundClan;
    // Shared by all rows and without an argument, so a listener learns that a button was clicked
    // but not for which clan.
    static inline Event<> JoinButtonClickedEvent;

    // May be called again on the same row for another clan. The flag decides whether a click is
    // logged.
    void Load(const FoundClan& clan, bool fromClansListTab);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _clanNameValue, _membersCountLabel, _membersCountValue, _clanStarsTitle, _clanStars;
    engine::Ref<ClanEmblem> _emblem;
    engine::Ref<SimpleTextButton> _joinClanButton;
    Subscription _click;
};

// Clans with room for one more, as the server offers them.
class ClansListTab final : public ClanTab {
public:
    void Load(const IWindowArgs& args) override;
    void UpdateData() override;
    void Fields(engine::FieldList& list) override;

private:
    void Enabled() override;
    void AttachListeners() override;

    engine::Ref<engine::Label> _joinClanLabel;
    engine::Ref<InfiniteScroll> _scroll;
    // Already without the full clans; the scroll's indices count in here.
    std::vector<ClanItem::FoundClan> _clans;
};

// Clans by their name.
class FindClanTab final : public ClanTab {
public:
    void Load(const IWindowArgs& args) override;
    void UpdateData() override;
    void Fields(engine::FieldList& list) override;

private:
    void Enabled() override;
    void AttachListeners() override;
    void Update() override;
    void OnSearchClick();
    void OnFound(const game::server::RequestResult<game::server::ClanFindResponse>& result);
    void ShowFound(const game::server::RequestResult<game::server::ClanFindResponse>& result);

    engine::Ref<engine::Label> _findClanLabel, _findClanPlaceholder;
    engine::Ref<engine::InputField> _findClanValue;
    engine::Ref<SimpleTextButton> _searchBtn;
    engine::Ref<IconButton> _clearBtn;
    engine::Ref<InfiniteScroll> _scroll;
    engine::Ref<engine::Object> _invitation;  // what is there instead of teams
    std::vector<ClanItem::FoundClan> _clans;
    // The search button may be unlocked when both are false.
    bool _searchCooldown = false, _isSearching = false;
};

}  // namespace ui

#pragma once
#include "game/meta/rankings/TopController.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/SubPanel.h"
#include "ui/components/TextBackgroundButton.h"
#include "ui/components/people/ClanEmblem.h"
#include "ui/framework/InfiniteScroll.h"

namespace ui {

// A player, a clan or a friend in the rankings. A tap shows more of them.
class TopItem final : public engine::Component {
public:
    using Entry = game::meta::TopController::Entry;
    // Shows an entry; without `onRemove` there is no button to remove it.
    void Load(const Entry& entry, int index, core::Action onRemove);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _rank, _topRank, _name, _clanName, _starsCount, _currentLevel;
    engine::Ref<engine::Picture> _rankImage;
    std::vector<engine::SpritePtr> _rankDesign;  // the pictures of the first places
    engine::Ref<ClanEmblem> _emblem;
    engine::Ref<engine::Object> _noClanImage, _level;
    engine::Ref<BaseButton> _button;
    engine::Ref<IconButton> _removeBtn;
    Subscription _click, _removing;
};

// The rankings, above the bar of the map: players and clans, of the world or of the player's country, and friends.
class TopPanel final : public SubPanel {
public:
    enum class TopPanelTabType { Playes, Clans, Friends };

    static void RecordTab();  // tells analytics which ranking is looked at

    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    using Board = game::meta::TopController::Board;
    void OnStateChanged(bool newState) override;
    void ShowBoard();
    void Fill();
    void Choose(TopPanelTabType tab);
    void ChoosePlace(BaseButton& button, bool local);
    void Remove(const TopItem::Entry& entry);

    engine::Ref<engine::Label> _title, _friendsLabel;
    engine::Ref<TextBackgroundButton> _playersBtn, _clansBtn, _friendsBtn;
    engine::Ref<SimpleTextButton> _worldBtn, _countryBtn, _friendsInviteBtn;
    engine::Ref<InfiniteScroll> _scroll;
    engine::Ref<engine::Object> _loading, _cat;  // what is there instead of a list, on its way or empty
    std::vector<TopItem::Entry> _shown;
};

}  // namespace ui

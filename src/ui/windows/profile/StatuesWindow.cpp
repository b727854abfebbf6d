/*
 * Lists the statues that have a place on the map and opens the fitting window for each. Load takes
 * the sorted statues, BeginShow tells the scroll how many there are, and the scroll then asks for
 * rows by index, which StatueItem fills. A click on a row leads to the story, to the window with
 * reward and levels, or to a hint at the lock. If the player goes off to a level from there,
 * PlayLevel passes this on and closes the list.
 */
#include "ui/windows/profile/StatuesWindow.h"

#include <fmt/core.h>
#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/texts/ProfileTexts.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "ui/framework/HintPopup.h"
#include "ui/windows/profile/StatueDescriptionWindow.h"

namespace ui {

using game::library::LevelLibrary;
using game::library::Row;
using game::library::StatueLibItem;
using game::library::StatueLibrary;
using game::library::ZoneLibItem;
using game::library::ZoneLibrary;
using game::player::Player;

COMPONENT(StatueItem, Component, _statueLabel, _levelLabel, _starsCount, _statueIco, _viewBtn, _greenBtnSprite,
          _grayBtnSprite, _hintPoint)
COMPONENT(StatuesWindow, Window, _title, _scrollRect)

Row<ZoneLibItem> ZoneOfStatue(const StatueLibItem& statue) {
    // The first level alone decides the zone; a statue without levels has none.
    return statue.levels.empty() ? nullptr : ZoneLibrary::Instance()->GetZoneByLevel(statue.levels.front());
}

StatueLibrary::Items StatuesToShow() {
    StatueLibrary::Items statues = StatueLibrary::Instance()->EnumerateItems();
    // StatueItem::Load dereferences the zone without asking, so a statue without one must not get
    // into the list.
    std::erase_if(statues, [](const auto& statue) { return !ZoneOfStatue(*statue); });
    std::ranges::sort(statues, {}, [](const auto& statue) { return statue->id; });
    return statues;
}

// ---- A statue

void StatueItem::Created() {
    // Subscribed once at creation and not in Load, which may run again for the same row. View
    // reads _statueLibItem at the click and so gets the statue loaded last.
    listening += _viewBtn->OnClick.Add([this](auto&) { View(); });
}

static std::string StarsOf(const std::vector<int>& levels) {
    // Three stars count as full for a level: 10 levels with 17 stars won give "17/30".
    int stars = 0;
    for (const int id : levels)
        if (const auto level = LevelLibrary::Instance()->GetItem(id))
            stars += Player::Instance()->Levels()->GetStars(*level);
    return fmt::format("{}/{}", stars, levels.size() * 3);
}

static int NumberOnMap(int levelId) {
    const auto level = LevelLibrary::Instance()->GetItem(levelId);
    return level ? level->pointId : 0;
}

void StatueItem::Load(StatuesWindow& window, const Row<StatueLibItem>& statue) {
    _window = &window;
    _statueLibItem = statue;
    const ZoneLibrary& zones = *ZoneLibrary::Instance();
    const auto zone = ZoneOfStatue(*statue);
    const auto& statues = *Player::Instance()->Statues();
    // View asks the same question, so a grey button is one that answers with the hint, unless the
    // statue is over and done with.
    _viewBtn->SetSprite(statues.CheckAvailableStatue(*statue) ? _greenBtnSprite : _grayBtnSprite);
    _statueLabel->SetText(statue->title);
    _levelLabel->SetText(
        fmt::format("{}-{}", NumberOnMap(zones.GetMinLevelInZone(*zone)), NumberOnMap(zones.GetMaxLevelInZone(*zone))));
    _starsCount->SetText(StarsOf(zones.GetUsualLevelsInZone(*zone)));
    _statueIco->SetSprite(game::assets::GameAssetsController::Instance()->GetSpriteFromAtlasByName(
        "StatuesSmall", fmt::format("relic_{}", statue->id)));
    // A statue not yet collected is drawn at a quarter of its brightness, still opaque.
    const float light = statues.IsCollected(statue->id) ? 1 : 0.25f;
    _statueIco->SetColor({light, light, light, 1});
}

void StatueItem::View() {
    const auto& statues = *Player::Instance()->Statues();
    // Both are needed: a collected statue whose reward still waits must not end up in the window
    // that has no button for it.
    const bool isOver = statues.IsCollected(_statueLibItem->id) && statues.IsDropGot(_statueLibItem->id);
    if (isOver) {
        OpenStatueDescriptionNoRewardsWindow(_statueLibItem, "profile", false, &_viewBtn->object);
    } else if (statues.CheckAvailableStatue(*_statueLibItem)) {
        OpenStatueDescriptionWindow(_statueLibItem, "profile", false, &_viewBtn->object, {},
                                    While(&*_window, [window = &*_window] { window->PlayLevel(); }));
    } else {
        // Below the lock, and beside it: there it stays free also where the screen ends.
        constexpr int UpperRight = static_cast<int>(ShowSide::Top) | static_cast<int>(ShowSide::Right);
        _hasHint = true;
        ShowHintPopup(_hintPoint->transform.WorldPosition(), static_cast<ShowSide>(UpperRight),
                      game::library::Texts<game::library::ProfileTexts>()->statuesCollection.lockHint, 2);
    }
}

void StatueItem::HideHint() {
    // HideHintPopup isn't told whose hint to hide, so a row calls it only if it has shown one
    // itself. The flag is cleared in the same step, and a second call does nothing.
    if (std::exchange(_hasHint, false)) HideHintPopup();
}

// ---- All of them

void StatuesWindow::Load(const IWindowArgs& args) {
    _onTryLevelPlay = dynamic_cast<const StatuesWindowArgs&>(args).OnTryLevelPlay;
    _title->SetText(Texts<game::library::ProfileTexts>().statuesCollection.title);
    _statues = StatuesToShow();
}

void StatuesWindow::AttachListeners() {
    listeners += _scrollRect->OnFill.Add([this](int index, engine::Object& row) {
        row.Get<StatueItem>()->Load(*this, _statues[static_cast<size_t>(index)]);
    });
}

void StatuesWindow::BeginShow() {
    Window::BeginShow();
    // The count must be that of _statues, since the OnFill listener uses the index unchecked.
    _scrollRect->InitData(static_cast<int>(_statues.size()));
}

void StatuesWindow::PlayLevel() {
    // Called from the description window before it closes itself and starts the level. The
    // caller's own callback runs first, then this list closes.
    if (_onTryLevelPlay) _onTryLevelPlay();
    Close();
}

StatuesWindow& OpenStatuesWindow(bool useQueue, engine::Object* opener, core::Action onTryLevelPlay) {
    StatuesWindow::StatuesWindowArgs args;
    args.OnTryLevelPlay = std::move(onTryLevelPlay);
    return GameWindowManager::OpenWindow<StatuesWindow>("StatuesWindow", args, useQueue, opener);
}

}  // namespace ui

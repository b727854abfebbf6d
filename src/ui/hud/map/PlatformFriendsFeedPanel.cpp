/*
 * Shows the player's social friends in a scrolling ribbon, those in the game first, then the
 * others, then free places. The friends' arrival sets the row count, and the scroll then calls
 * PrepareItem, which picks what a row shows; a received drop runs the same refill. While the
 * pointer is over the ribbon, it holds a lock on the map camera.
 */
#include "ui/hud/map/PlatformFriendsFeedPanel.h"

#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/meta/social/PlayerSocial.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/social/PostItems.h"

namespace ui {

using game::meta::EPlatformActionType, game::meta::PlayerSocial;

COMPONENT(PlatformFriendItem, Component, _avatar, _actionBtn, _addFriendPlaceholder, _gift)
COMPONENT(PlatformFriendsFeedPanel, Panel, _friendsScrollRect, _mainContent, _contentRightPos, _hideRibbonArrow,
          _topButton, _bottomButton, _hideRibbonButton)

// ---- A friend

void PlatformFriendItem::Load(const game::meta::PlatformUser& user, EPlatformActionType actionType) {
    const auto& actions = PlayerSocial::Instance()->Actions();
    _addFriendPlaceholder->SetActive(false);
    _avatar->object.SetActive(true);
    _avatar->Load(user);
    // The gift shows only if this friend hasn't been rewarded for this action and some are left
    // today.
    _gift->SetActive(!actions.IsRewarded(actionType, user.Uid) && actions.LeftToday(actionType) > 0);
    // A row can be filled again for another friend, so the new subscription replaces the one
    // before.
    _click = _actionBtn->OnClick.Add([actionType](auto&) { NotePlatformAction(actionType); });
}

void PlatformFriendItem::LoadEmpty() {
    _addFriendPlaceholder->SetActive(true);
    _avatar->object.SetActive(false);
    _gift->SetActive(false);
    _click = _actionBtn->OnClick.Add([](auto&) { NotePlatformAction(EPlatformActionType::invite); });
}

// ---- The ribbon

void PlatformFriendsFeedPanel::Load() {
    _filling = _friendsScrollRect->OnFill.Add([this](int index, engine::Object& row) { PrepareItem(index, row); });
    _initialized = PlayerSocial::Instance()->Friends().OnInitialized.Add([this] { OnFriendsControllerInitialized(); });
}

void PlatformFriendsFeedPanel::AttachListeners() {
    listeners += _topButton->OnClick.Add([this](auto&) { SlideRibbon(-FRIEND_DISPLAY_CONST_COUNT); });
    listeners += _bottomButton->OnClick.Add([this](auto&) { SlideRibbon(FRIEND_DISPLAY_CONST_COUNT); });
    listeners += _hideRibbonButton->OnClick.Add([this](auto&) {
        _isUserInteracted = true;
        _state == DisplayState::Expanded ? ShowCollapsed() : ShowExpanded();
    });
    // A drop may change which gifts are left, so the rows are filled again.
    listeners += PlayerSocial::Instance()->Actions().OnDropGetted.Add([this] { OnFriendsControllerInitialized(); });
}

void PlatformFriendsFeedPanel::OnFriendsControllerInitialized() {
    const int friends = PlayerSocial::Instance()->Friends().FriendsCount();
    // With 4 friends or fewer there is nothing to slide to, so the buttons lock. Two friends still
    // make max(2, 4) = 4 rows, the last two empty.
    const bool isLong = friends > FRIEND_DISPLAY_CONST_COUNT;
    for (const auto& button : {_topButton, _bottomButton}) isLong ? button->Unlock() : button->Lock();
    _friendsScrollRect->InitData(std::max(friends, FRIEND_DISPLAY_CONST_COUNT));
}

void PlatformFriendsFeedPanel::PrepareItem(int index, engine::Object& row) const {
    const auto& friends = PlayerSocial::Instance()->Friends();
    // With 2 friends in the game and 3 in all, index 1 is the last who plays, index 2 takes
    // FriendsNotInGame()[2 - 2], and index 3 is a free place.
    const auto place = static_cast<size_t>(index), playing = friends.FriendsInGame().size();
    PlatformFriendItem& item = *row.Get<PlatformFriendItem>();
    if (place < playing) return item.Load(friends.FriendsInGame()[place], EPlatformActionType::request);
    if (index < friends.FriendsCount())
        return item.Load(friends.FriendsNotInGame()[place - playing], EPlatformActionType::invite);
    item.LoadEmpty();
}

void PlatformFriendsFeedPanel::SlideRibbon(int friends) {
    int first = 0;
    while (first < _friendsScrollRect->Count() && !_friendsScrollRect->IsVisible(first)) ++first;
    // Counted from the first visible row and kept in range: of 10 rows, with row 8 first, +4 gives
    // 12 and is cut to 9; from row 2, -4 is cut to 0.
    _friendsScrollRect->MoveTo(std::clamp(first + friends, 0, _friendsScrollRect->Count() - 1));
}

void PlatformFriendsFeedPanel::Slide(DisplayState state) {
    constexpr float Duration = 0.3f;
    _state = state;
    const bool isExpanded = state == DisplayState::Expanded;
    _hideRibbonArrow->transform.SetRotation(isExpanded ? 0 : 180);
    // An earlier slide is stopped first, or both would move the content at once.
    _slide.Kill();
    _slide = MoveXTo(*_mainContent, isExpanded ? _contentRightPos->transform.Position().x : 0, Duration);
}

// A drag there isn't one of the map.
void PlatformFriendsFeedPanel::OnPointerEnter(const engine::PointerEvent&) {
    if (IMapCamera* camera = IMapCamera::Instance()) camera->AddInteractionLock(this);
}
void PlatformFriendsFeedPanel::OnPointerExit(const engine::PointerEvent&) {
    if (IMapCamera* camera = IMapCamera::Instance()) camera->RemoveInteractionLock(this);
}

void PlatformFriendsFeedPanel::ClearOnDestroy() {
    // If the ribbon goes while the pointer is on it, no exit may come, and the camera would keep
    // its lock.
    OnPointerExit({});
    _slide.Kill();
    Panel::ClearOnDestroy();
}

PlatformFriendsFeedPanel& CreateFriendsFeedPanel() {
    auto& panel =
        *game::assets::GameAssetsController::Instance()->MainUi()->InstantiateObject<PlatformFriendsFeedPanel>(
            "PlatformFriendsPanelHorizontal", &UiCanvas::Instance()->UiLowerLayer());
    panel.Load();
    panel.AttachListeners();
    return panel;
}

}  // namespace ui

#pragma once
#include "engine/canvas/Pointers.h"
#include "game/meta/social/SocialActionsController.h"
#include "ui/components/IconButton.h"
#include "ui/components/people/UserAvatar.h"
#include "ui/framework/InfiniteScroll.h"
#include "ui/framework/Panel.h"

namespace ui {

// A friend of the social network, and whether there is still a gift to be had for writing there; or a free place.
class PlatformFriendItem final : public engine::Component {
public:
    void Load(const game::meta::PlatformUser& user, game::meta::EPlatformActionType actionType);
    void LoadEmpty();
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<BaseButton> _actionBtn;
    engine::Ref<engine::Object> _addFriendPlaceholder, _gift;
    Subscription _click;
};

// A ribbon at the map's edge with the player's friends there: first those who play. It can be folded away. Nobody has
// MapHud make it yet.
class PlatformFriendsFeedPanel final : public Panel,
                                       public engine::PointerEnterHandler,
                                       public engine::PointerExitHandler {
public:
    static constexpr int FRIEND_DISPLAY_CONST_COUNT = 4;  // how many friends are seen at once

    enum class DisplayState { Expanded, Collapsed };
    DisplayState CurrentDisplayState() const { return _state; }
    bool IsUserInteracted() const { return _isUserInteracted; }  // the player has folded it, or unfolded it again
    void ShowExpanded() { Slide(DisplayState::Expanded); }
    void ShowCollapsed() { Slide(DisplayState::Collapsed); }

    void Load() override;
    void AttachListeners() override;
    void OnPointerEnter(const engine::PointerEvent&) override;
    void OnPointerExit(const engine::PointerEvent&) override;
    void Fields(engine::FieldList& list) override;

private:
    void ClearOnDestroy() override;
    void OnFriendsControllerInitialized();
    void PrepareItem(int index, engine::Object& row) const;
    void SlideRibbon(int friends);
    void Slide(DisplayState state);

    engine::Ref<InfiniteScroll> _friendsScrollRect;
    engine::Ref<engine::Object> _mainContent, _contentRightPos, _hideRibbonArrow;
    engine::Ref<IconButton> _topButton, _bottomButton, _hideRibbonButton;
    DisplayState _state = DisplayState::Expanded;
    bool _isUserInteracted = false;
    Subscription _initialized, _filling;
    engine::Tween _slide;
};

PlatformFriendsFeedPanel& CreateFriendsFeedPanel();  // makes the ribbon, on the layer below the windows

}  // namespace ui

/*
 * Animates a chest that flies in from a given point and throws out the items of a reward.
 * ShowChestRewardGetOverlay first sets the pictures and the starting point with SetChest, then
 * starts the general reward overlay under the same name. AnimateShowChildren moves the chest to
 * its place, BringItem sends a copy of an item from the chest to its spot, and OnGetDropClick cuts
 * a running flight short before the base class goes on.
 */
#include "ui/windows/gifts/ChestRewardGetOverlay.h"

#include "engine/scene/Fields.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

using engine::Ease;

COMPONENT(ChestRewardGetOverlay, RewardGetOverlay, _chest, _chestAnim, _chestOpenImage, _chestCloseImage,
          _chestForStarsCloseSprite, _chestForStarsOpenSprite, _chestForLevelsCloseSprite, _chestForLevelsOpenSprite,
          _chestStartPosition)

void ChestRewardGetOverlay::SetChest(bool isStarsChest, engine::Vec3 from) {
    _chestCloseImage->SetSprite(isStarsChest ? _chestForStarsCloseSprite : _chestForLevelsCloseSprite);
    _chestOpenImage->SetSprite(isStarsChest ? _chestForStarsOpenSprite : _chestForLevelsOpenSprite);
    _from = from;
}

// A tap beside it takes nothing: one that was meant for the map would.
void ChestRewardGetOverlay::AttachListeners() {
    listeners += _closeBtn->OnClick.Add([this](auto&) { OnGetDropClick(); });
}

void ChestRewardGetOverlay::AnimateShowChildren() {
    constexpr float TITLE = 0.6f, BUTTON = 2;
    const float way = ScreenWatcher::Instance()->IsVertical() ? 0.45f : 0.35f;
    HoldScreen(true);
    // The start is a point in the world, while the flight below ends at the position of
    // _chestStartPosition in the overlay.
    _chest->transform.SetWorldPosition(_from);
    _chestAnim->Play("chestStartShow");
    const engine::Vec3 place = _chestStartPosition->object.transform.Position();
    engine::Sequence flight;
    flight.Insert(0, MoveXTo(*_chest, place.x, way));
    flight.Insert(0, MoveYTo(*_chest, place.y, way).SetEase(Ease::InSine));
    _chestFlight = flight.SetOwner(this);
    OnAnimateShowDone();
    ShowPage(TITLE, BUTTON);
}

// A copy flies to where the thing itself then stands.
void ChestRewardGetOverlay::BringItem(RewardDropGroup& item) {
    constexpr float OPENS = 0.1f, FLIES = 0.2f, DURATION = 0.5f, STANDS = 0.6f;
    // At most one copy is in use at a time: the former one is ended before the next is made.
    EndItemFlight();
    auto& copy = *_dropItem->Instantiate(object).Get<RewardDropGroup>();
    copy.Load(item.DropItem(), true, item.DropItem().type == game::player::DropItem::CURRENCY_DROP);
    copy.OffParticles();
    _flyDropItem = &copy.object;
    copy.object.transform.SetWorldPosition(_chest->transform.WorldPosition());
    copy.object.transform.SetScale({0, 0, 1});
    const engine::Vec2 place = object.transform.WorldToLocal(item.object.transform.WorldPosition().xy());
    engine::Sequence flight;
    // isClosed is read now, not when the call runs: a chest that is still closed opens, one
    // already open throws.
    flight.InsertCall(OPENS, [this, isClosed = _chestCloseImage->object.ActiveSelf()] {
        _chestAnim->Play(isClosed ? "chest_open" : "chest_throw");
    });
    flight.Insert(FLIES, ScaleTo(copy.object, 1, DURATION));
    flight.Insert(FLIES, MoveXTo(copy.object, place.x, DURATION).SetEase(Ease::Linear));
    flight.Insert(FLIES, MoveYTo(copy.object, place.y, DURATION).SetEase(Ease::OutBack));
    // The copy flies from 0.2 to 0.7 s, and the item itself is shown at 0.6 s, shortly before the
    // copy arrives.
    flight.InsertCall(STANDS, [item = engine::Ref<RewardDropGroup>(&item)] {
        if (item) item->ShowFromChestDrop();
    });
    _itemFlight = flight.SetOwner(this);
}

void ChestRewardGetOverlay::EndItemFlight() {
    // The tween is killed before the copy is destroyed, so that it can't move an object that is
    // gone.
    _itemFlight.Kill();
    if (_flyDropItem) Destroy(_flyDropItem.Get());
}

void ChestRewardGetOverlay::OnGetDropClick() {
    EndItemFlight();
    if (_chestCloseImage->object.ActiveSelf()) _chestAnim->Play("chest_open");
    RewardGetOverlay::OnGetDropClick();
}

void ChestRewardGetOverlay::ClearAnimation() {
    RewardGetOverlay::ClearAnimation();
    _chestFlight.Kill();
    _itemFlight.Kill();
}

void ShowChestRewardGetOverlay(const game::player::Drops& drops, int transactionId, bool isStarsChest,
                               engine::Vec3 from, core::Action onDone) {
    constexpr const char* NAME = "ChestRewardGetOverlay";
    // The chest has to be set before the show starts, and on the same overlay, hence the one NAME
    // for both calls.
    UiCanvas::Instance()->UpperPart(NAME).Get<ChestRewardGetOverlay>()->SetChest(isStarsChest, from);
    ShowRewardGetOverlay(drops, transactionId, std::move(onDone), NAME);
}

}  // namespace ui

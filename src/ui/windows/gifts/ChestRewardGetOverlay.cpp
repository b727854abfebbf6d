#include "ui/windows/gifts/ChestRewardGetOverlay.h"

#include "engine/scene/Fields.h"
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
    constexpr float WAY = 0.45f, SHAKES = 0.75f;
    HideContent();
    _chest->transform.SetWorldPosition(_from);
    _chestAnim->Play("chestStartShow");
    const engine::Vec3 place = _chestStartPosition->object.transform.Position();
    engine::Sequence flight;
    flight.Insert(0, MoveXTo(*_chest, place.x, WAY));
    flight.Insert(0, MoveYTo(*_chest, place.y, WAY).SetEase(Ease::InSine));
    flight.AppendInterval(SHAKES);
    _chestFlight = flight.SetOwner(this).OnComplete([this] {
        _chestAnim->Play("chest_open");
        RewardGetOverlay::AnimateShowChildren();
    });
}

void ChestRewardGetOverlay::BringItem(RewardDropGroup& item) {
    EndItemFlight();
    auto& copy = *_dropItem->Instantiate(object).Get<RewardDropGroup>();
    copy.Load(item.DropItem(), true, item.DropItem().type == game::player::DropItem::CURRENCY_DROP);
    copy.OffParticles();
    _flyDropItem = &copy.object;
    copy.object.transform.SetWorldPosition(_chest->transform.WorldPosition());
    copy.object.transform.SetScale({0, 0, 1});
    _chestAnim->Play("chest_throw");
    const engine::Vec2 place = object.transform.WorldToLocal(item.object.transform.WorldPosition().xy());
    engine::Sequence flight;
    flight.Insert(0.1f, ScaleTo(copy.object, 1, 0.35f));
    flight.Insert(0.1f, MoveXTo(copy.object, place.x, 0.35f).SetEase(Ease::Linear));
    flight.Insert(0.1f, MoveYTo(copy.object, place.y, 0.35f).SetEase(Ease::OutBack));
    _itemFlight = flight.SetOwner(this).OnComplete([item = engine::Ref<RewardDropGroup>(&item)] {
        if (item) item->ShowFromChestDrop();  // it takes the place of this one
    });
}

void ChestRewardGetOverlay::EndItemFlight() {
    _itemFlight.Kill();
    if (_flyDropItem) Destroy(_flyDropItem.Get());
}

void ChestRewardGetOverlay::OnGetDropClick() {
    EndItemFlight();
    RewardGetOverlay::OnGetDropClick();
}

void ChestRewardGetOverlay::ClearAnimation() {
    RewardGetOverlay::ClearAnimation();
    _chestFlight.Kill();
    _itemFlight.Kill();
}

void ShowChestRewardGetOverlay(const game::player::Drops& drops, int transactionId, bool isStarsChest,
                               engine::Vec3 from) {
    constexpr const char* NAME = "ChestRewardGetOverlay";
    UiCanvas::Instance()->UpperPart(NAME).Get<ChestRewardGetOverlay>()->SetChest(isStarsChest, from);
    ShowRewardGetOverlay(drops, transactionId, {}, NAME);
}

}  // namespace ui

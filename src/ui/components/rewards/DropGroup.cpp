/*
 * Shows one reward with its amount and animates its coming and going; a derived kind adds rays
 * behind it. Load fills the picture, PrepareForAnimation shrinks it to nothing, and one of the
 * show methods brings it back. The animations go through Play, which keeps one running at a time
 * and raises OnShow or OnHide at its end.
 */
#include "ui/components/rewards/DropGroup.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"

namespace ui {

using engine::Ease;

COMPONENT(DropGroup, Component, _image, Optional(_count))
COMPONENT(RewardDropGroup, DropGroup, Optional(_moneyRays), Optional(_dropRays))

static constexpr float ANIM_DURATION = 0.14f;

// ---- What it shows

void DropGroup::Load(const game::player::DropItem& drop, bool showCount, const std::string& ahead) {
    using Size = game::player::DropItem::PreviewSize;
    _dropItem = drop;
    _image->SetSprite(drop.GetPreview(drop.type == game::player::DropItem::BOOST_DROP ? Size::Small : Size::Normal));
    if (!_count) return;
    // Written even if the label is hidden.
    _count->SetText(drop.Amount(ahead));
    _count->object.SetActive(showCount);
}

void DropGroup::LoadOneDrop(const game::player::Drops& drops, bool showCount, const std::string& ahead) {
    // An empty reward leaves the former picture and item in place. Load isn't virtual, so on a
    // RewardDropGroup this doesn't light the rays.
    if (const auto items = drops.Items(); !items.empty()) Load(items.front(), showCount, ahead);
}

// ---- How it comes and goes

void DropGroup::Play(engine::Tween animation, const Event<>& onDone) {
    // Two animations would pull at the same scales, so the running one goes first.
    _sequence.Kill();
    // The event is captured by reference, so it has to be a member of this object, as OnShow and
    // OnHide are.
    _sequence = animation.SetOwner(this).OnComplete([&onDone] { onDone(); });
}

void DropGroup::PrepareForAnimation() {
    _image->object.transform.SetScale({0, 0, 1});
    if (_count) _count->object.transform.SetScale({0, 0, 1});
}

void DropGroup::Show() {
    engine::Sequence show;
    // The label follows the picture, so OnShow comes after 0.28 seconds, or 0.14 without a label.
    show.Append(ScaleTo(_image->object, 1, ANIM_DURATION).SetEase(Ease::OutBack));
    if (_count) show.Append(ScaleTo(_count->object, 1, ANIM_DURATION).SetEase(Ease::OutBack));
    Play(show, OnShow);
}

void DropGroup::ShowFromChestDrop() {
    engine::Sequence show;
    // Nothing grows here: after 0.14 seconds both parts jump to full size.
    show.AppendInterval(ANIM_DURATION);
    show.AppendCall([this] {
        _image->object.transform.SetScale({1, 1, 1});
        if (_count) _count->object.transform.SetScale({1, 1, 1});
    });
    Play(show.SetUnscaled(), OnShow);
}

void DropGroup::Hide() {
    engine::Sequence hide;
    hide.Insert(0, ScaleTo(object, 0, ANIM_DURATION).SetEase(Ease::InBack, 2.5f));
    if (_count) hide.Insert(0, core::DOFadeDbg(_count.Get(), "DropGroup::Hide", 0, ANIM_DURATION));
    // Starts at 0.25 and lasts 0.14 seconds, so OnHide comes at 0.39, though the object has shrunk
    // to nothing by 0.14.
    hide.Insert(0.25f, core::DOFadeDbg(_image.Get(), "DropGroup::Hide", 0, ANIM_DURATION));
    Play(hide, OnHide);
}

// ---- With rays

void RewardDropGroup::Load(const game::player::DropItem& drop, bool showCount, bool isMoneyDrop) {
    // Must be set before ShowRays, since Rays() chooses by it. Load lights the rays, so
    // PrepareForAnimation belongs after it.
    _isMoneyDrop = isMoneyDrop;
    ShowRays();
    DropGroup::Load(drop, showCount);
}

void RewardDropGroup::ShowRays() {
    if (Rays()) Rays()->SetActive(true);
}

void RewardDropGroup::SetScale(float scale) {
    Image().object.transform.SetScale({1.3f, 1.3f, 1});
    // The picture gets a fixed size, but the rays are multiplied each time: two calls with 2 make
    // them four times as large.
    if (Rays()) Rays()->transform.SetScale(Rays()->transform.Scale() * scale);
}

void RewardDropGroup::OffParticles() {
    // Both kinds go out, whichever of them _isMoneyDrop selects now.
    for (const auto& rays : {_moneyRays, _dropRays})
        if (rays) rays->SetActive(false);
}

void RewardDropGroup::PrepareForAnimation() {
    DropGroup::PrepareForAnimation();
    OffParticles();
}

void RewardDropGroup::Show() {
    DropGroup::Show();
    ShowRays();
}

void RewardDropGroup::ShowFromChestDrop() {
    DropGroup::ShowFromChestDrop();
    ShowRays();
}

}  // namespace ui

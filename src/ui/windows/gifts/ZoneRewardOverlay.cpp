#include "ui/windows/gifts/ZoneRewardOverlay.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/OverlayTexts.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/shop/WatchAdvert.h"

namespace ui {

using game::meta::GameAdsController;
using game::player::Drops;
using game::shared::EAdsPlace;

COMPONENT(ZoneRewardOverlay, RewardGetOverlay, _adsButton)

static Drops MoreDrops() { return Drops(GameAdsController::Instance()->GetDrops(EAdsPlace::MapFinished)); }

void ZoneRewardOverlay::AttachListeners() {
    RewardGetOverlay::AttachListeners();
    listeners += _adsButton->OnClick.Add([this](auto&) { OnAdsClick(); });
}

void ZoneRewardOverlay::AnimateShowChildren() {
    _adsButton->SetText(game::library::Texts<game::library::OverlayTexts>()->zoneReward.adsBtn);
    _adsButton->Unlock();
    _adsButton->object.SetActive(GameAdsController::Instance()->CanShowAds(EAdsPlace::MapFinished));
    PlaceTakeButton();
    if (_adsButton->object.ActiveSelf()) RecordOfferedAdvert(EAdsPlace::MapFinished);
    RewardGetOverlay::AnimateShowChildren();
}

// Beside the other one, or in the middle.
void ZoneRewardOverlay::PlaceTakeButton() {
    engine::Rectangle& take = *engine::Rectangle::Of(_closeBtn->object);
    const float beside = -engine::Rectangle::Of(_adsButton->object)->AnchoredPosition().x;
    take.SetAnchoredPosition({_adsButton->object.ActiveSelf() ? beside : 0, take.AnchoredPosition().y});
}

// What says why there is no advert is a window, and those stand below overlays.
void ZoneRewardOverlay::OnAdsClick() {
    object.SetParent(UiCanvas::Instance()->UiLowerLayer());
    _adsButton->Lock();
    _isWatching = true;
    WatchAdvert(EAdsPlace::MapFinished, MoreDrops(), While(this, [this](bool watched) {
                    object.SetParent(UiCanvas::Instance()->UiUpperLayer());
                    _adsButton->Unlock();
                    _isWatching = false;
                    if (watched) OnAdvertWatched();
                }));
}

void ZoneRewardOverlay::OnGetDropClick() {
    _adsButton->Lock();
    if (!_isWatching) return RewardGetOverlay::OnGetDropClick();
    GameAdsController::Instance()->EndForgottenAd(EAdsPlace::MapFinished);
}

// Then the place's own reward follows by itself.
void ZoneRewardOverlay::OnAdvertWatched() {
    const engine::Vec3 from = _adsButton->object.transform.WorldPosition();
    _adsButton->object.SetActive(false);  // one is enough
    _closeBtn->Lock();
    HoldScreen(true);
    const Drops more = MoreDrops();
    const int transaction = game::player::Player::Instance()->Drop()->ApplyAnimatedDrop(more);
    Fly(more, {from}, transaction).SetOwner(this).OnComplete([this] { OnGetDropClick(); });
}

}  // namespace ui

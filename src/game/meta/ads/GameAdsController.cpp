#include "game/meta/ads/GameAdsController.h"

#include "core/Juggler.h"
#include "game/library/prompts/AdvTargetingLibrary.h"
#include "game/player/document/PlayerData.h"

namespace game::meta {

static player::AdsInfo& InfoOf(player::AdsData& data, shared::EAdsPlace place) {
    auto found = std::ranges::find(data.ads, place, &player::AdsInfo::place);
    return found == data.ads.end() ? data.ads.emplace_back(player::AdsInfo{.place = place}) : *found;
}

bool GameAdsController::CanShowAds(EAdsPlace) const { return true; }

player::Drops GameAdsController::GetDrops(EAdsPlace place) const {
    const auto row = library::AdvTargetingLibrary::Instance()->GetItemByTargeting(place);
    return row ? player::Drops(row->drop) : player::Drops();
}

void GameAdsController::ShowAd(EAdsPlace place, const player::Drops&, std::function<void(EAdStatus)> onDone) {
    core::Juggler::Invoke(this, 0, [this, place, onDone = std::move(onDone)] {
        ++InfoOf(_data->adsData, place).showCount;
        DispatchInternalDataChanged();
        onDone(EAdStatus::Watched);
    });
}

int GameAdsController::GetShowsCount(EAdsPlace place) const {
    auto found = std::ranges::find(_data->adsData.ads, place, &player::AdsInfo::place);
    return found == _data->adsData.ads.end() ? 0 : found->showCount;
}

void GameAdsController::ResetShowCount(EAdsPlace place) {
    InfoOf(_data->adsData, place).showCount = 0;
    DispatchInternalDataChanged();
}

}  // namespace game::meta

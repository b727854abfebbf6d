/*
 * Offers an advert for a reward, tells the caller when it was watched, and shows the row only
 * while its place can show adverts.
 */
#include "ui/windows/shop/AdvertRow.h"

#include "engine/scene/Fields.h"
#include "ui/windows/shop/WatchAdvert.h"

namespace ui {

COMPONENT(AdvertRow, Component, _description, _adsBtn)

void AdvertRow::Created() {
    _click = _adsBtn->OnClick.Add([this](auto&) {
        // Empty until the first Load, and calling an empty std::function would throw.
        if (_watch) _watch();
    });
}

void AdvertRow::Load(EAdsPlace place, const std::string& description, const std::string& button,
                     const game::player::Drops& reward, std::function<void()> onWatched) {
    _description->SetText(description);
    _adsBtn->SetText(button);
    _watch = [place, reward, onWatched = std::move(onWatched)] {
        WatchAdvert(place, reward, [onWatched](bool isWatched) {
            if (isWatched) onWatched();
        });
    };
    const auto look = [this, place] { object.SetActive(game::meta::GameAdsController::Instance()->CanShowAds(place)); };
    // Another Load replaces this subscription, so the row follows the latest place only.
    _offers = game::meta::GameAdsController::Instance()->OnOffersChanged.Add(While(this, look));
    look();
}

void AdvertRow::Keep(bool isThere) {
    // Otherwise the next change of offers would override isThere. Another Load makes the row
    // follow them again.
    _offers = nullptr;
    object.SetActive(isThere);
}

}  // namespace ui

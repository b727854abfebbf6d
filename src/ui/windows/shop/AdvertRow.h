#pragma once
#include "engine/canvas/Label.h"
#include "game/meta/ads/GameAdsController.h"
#include "ui/components/SimpleTextButton.h"

namespace ui {

// Below a window: what it gives for an advert. It comes and goes with the advert.
class AdvertRow final : public engine::Component {
public:
    using EAdsPlace = game::shared::EAdsPlace;

    // Whoever is told that it was watched gives the reward.
    void Load(EAdsPlace place, const std::string& description, const std::string& button,
              const game::player::Drops& reward, std::function<void()> onWatched);
    void Keep(bool isThere);  // whether there is an advert or not
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;

    engine::Ref<engine::Label> _description;
    engine::Ref<SimpleTextButton> _adsBtn;
    std::function<void()> _watch;
    Subscription _click, _offers;
};

}  // namespace ui

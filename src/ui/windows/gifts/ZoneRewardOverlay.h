#pragma once
#include "ui/windows/gifts/RewardGetOverlay.h"

namespace ui {

// The reward of a finished place, and an advert for more.
class ZoneRewardOverlay final : public RewardGetOverlay {
public:
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void AnimateShowChildren() override;
    void OnGetDropClick() override;
    void PlaceTakeButton();
    void OnAdsClick();
    void OnAdvertWatched();

    engine::Ref<SimpleTextButton> _adsButton;
    bool _isWatching = false;  // whether an advert has yet to be answered
};

}  // namespace ui

#pragma once
#include "ui/components/SimpleTextButton.h"
#include "ui/components/rewards/RewardsLayout.h"
#include "ui/windows/offers/SpecialOfferBaseWindow.h"

namespace ui {

// A pack for those who have never paid: many keys, and below them what comes along.
class FirstPaySpecialOfferWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void LoadRows(const game::player::Drops& reward);

    engine::Ref<SimpleTextButton> _buyButton;
    engine::Ref<engine::Label> _currencyText, _title;
    engine::Ref<RewardsLayout> _dropRow0Layout, _dropRow1Layout;
};

void OpenFirstPaySpecialOfferWindow(core::Action onDone = {}, bool useQueue = true);

}  // namespace ui

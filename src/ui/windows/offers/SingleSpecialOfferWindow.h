#pragma once
#include "ui/components/Countdown.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/rewards/RewardsLayout.h"
#include "ui/windows/offers/SpecialOfferBaseWindow.h"

namespace ui {

// One pack, for a while. The window goes when the time is up.
class SingleSpecialOfferWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void ShowTime();

    engine::Ref<engine::Label> _title, _description, _timerDescription;
    engine::Ref<engine::Picture> _picture;  // the offer's own picture
    engine::Ref<SimpleTextButton> _buyButton;
    engine::Ref<RewardsLayout> _dropPlace;
    std::string _ahead;  // the words before the time
    Countdown _time;
};

void OpenSingleSpecialOfferWindow(core::Action onDone = {}, bool useQueue = true);

}  // namespace ui

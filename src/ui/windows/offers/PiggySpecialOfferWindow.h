#pragma once
#include "ui/components/Countdown.h"
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/bars/AutoeventProgressbar.h"
#include "ui/windows/offers/SpecialOfferBaseWindow.h"

namespace ui {

// The jar that turns left over fill with keys: how full it is, how long it stands, and what it costs to open it.
class PiggySpecialOfferWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void LoadContent();
    void LoadText();
    void ShowTime();

    engine::Ref<engine::Label> _title, _timerLabel;
    engine::Ref<SimpleTextButton> _buyButton;
    engine::Ref<IconButton> _infoBtn;
    std::vector<engine::Ref<engine::Object>> _keys;  // the keys in the jar, from the bottom up

    engine::Ref<engine::Object> _notCompleteContent, _completeContent;
    engine::Ref<engine::Label> _notCompleteDescriprion, _zeroBowsCount, _minToClampBowsCount, _maxBowsCount,
        _currentBowsCount;
    engine::Ref<AutoeventProgressbar> _progressBar;
    engine::Ref<engine::Rectangle> _minMark, _infoContent;  // a mark and a text that stand along the bar
    float _maxProgressWidth = 0;
    engine::Ref<engine::Label> _completeDescription, _completeBowsCount;
    Countdown _time;
};

void OpenPiggySpecialOfferWindow(bool useQueue = true);

}  // namespace ui

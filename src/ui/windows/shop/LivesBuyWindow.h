#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/windows/shop/AdvertRow.h"

namespace ui {

// When the next life comes, and what all that are missing cost in keys. It goes once none is missing.
class LivesBuyWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void OfferAdvert();
    void ShowOffer();  // shows what is for sale now: lives also come by themselves while the window is open
    void Buy();

    engine::Ref<engine::Label> _title, _buyDescription, _countLabel, _timeLabel;
    engine::Ref<SimpleTextButton> _buyBtn;
    engine::Ref<AdvertRow> _adverts;
};

LivesBuyWindow& OpenLivesBuyWindow(bool useQueue = true, engine::Object* opener = nullptr,
                                   core::Action closeCallback = {});

}  // namespace ui

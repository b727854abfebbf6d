#pragma once
#include "game/shared/BankType.h"
#include "ui/components/Countdown.h"
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/hud/SidePanel.h"

namespace ui {

// Leads to a special offer, with the time that is left for it. It is there as long as the offer is.
class SpecialOfferPanel : public SidePanel {
public:
    IconButton& SpecialOfferButton() const { return *_specialOfferButton; }

    void Load() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

protected:
    struct Kind {
        game::shared::BankType offerType;
        bool needShowSeconds;
        void (*open)();
        bool needsNetwork = true;
    };
    explicit SpecialOfferPanel(const Kind& kind) : _kind(kind) {}

private:
    void Refresh();

    const Kind _kind;
    engine::Ref<IconButton> _specialOfferButton;
    engine::Ref<engine::Picture> _icon;
    engine::Ref<engine::Label> _timerText;
    Countdown _time;
    int _iconOf = 0;  // the id of the pack to which the icon belongs
    Subscription _frames;
};

class PiggySpecialOfferPanel final : public SpecialOfferPanel {
public:
    PiggySpecialOfferPanel();
    HintOnPointer& Hint() const { return *_hint; }
    void Load() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<HintOnPointer> _hint;
};

class SingleSpecialOfferPanel final : public SpecialOfferPanel {
public:
    SingleSpecialOfferPanel();
};

class WithImageSpecialOfferPanel final : public SpecialOfferPanel {
public:
    WithImageSpecialOfferPanel();
};

class FirstPaySpecialOfferPanel final : public SpecialOfferPanel {
public:
    FirstPaySpecialOfferPanel();
};

}  // namespace ui

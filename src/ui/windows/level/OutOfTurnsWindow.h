#pragma once
#include "engine/canvas/Slider.h"
#include "match3/core/StartBoostId.h"
#include "ui/windows/level/RescueWindow.h"
#include "ui/windows/shop/AdvertRow.h"

namespace ui {

// The turns are used up, and goals are still open. Turns that the player has in stock cost nothing; else there is a
// pack, which gets dearer each time in a level.
class OutOfTurnsWindow final : public RescueWindow {
public:
    // No turns: the player gives up.
    using Answer = std::function<void(int extraTurnCount, std::vector<match3::StartBoostId> extraBoostIds)>;
    struct OutOfTurnsWindowArgs final : RescueWindowArgs {
        Answer InternalCloseCallback;
        int OpeningCount = 0;  // how often the window was open in this level before
        int FakeTime = 0;      // seconds that are counted down. Nothing happens at their end
    };
    void Load(const IWindowArgs& args) override;
    void Close() override;  // asks before it closes
    void Fields(engine::FieldList& list) override;

private:
    std::string CountOf(const game::player::DropItem& item) const override;
    void OnBought() override;
    void OnTooFewKeys() override;
    void OnPaidLate(const game::player::Drops& reward) override { UseTurns(reward); }
    void OnGiveUp() override { Close(); }
    void AttachListeners() override;
    void OfferAdvert(const RescueWindowArgs& question);
    void UseTurns(const game::player::Drops& bought);
    void GoOn(int turns);
    void ShowTime();

    engine::Ref<engine::Object> _rootTimerObject;
    engine::Ref<engine::Slider> _redFiller;
    engine::Ref<engine::Label> _timerText;
    engine::Ref<AdvertRow> _adverts;
    int _timerWaitTime = 0;
    float _currentTimerValue = 0;
    Subscription _timerUpdater;  // counts the time down, for both twins
    game::player::Drops _pack;
    // Whether the turns were paid already: they came too late for their level, and wait in the stock.
    bool _isPaid = false;
    Answer _onDone;
};

OutOfTurnsWindow& OpenOutOfTurnsWindow(const OutOfTurnsWindow::OutOfTurnsWindowArgs& args);

}  // namespace ui

#pragma once
#include "match3/core/StartBoostId.h"
#include "ui/windows/RescueWindow.h"

namespace ui {

// The turns are used up, and goals are still open. A pack of turns gets dearer each time in a level.
class OutOfTurnsWindow final : public RescueWindow {
public:
    // No turns: the player gives up.
    using Answer = std::function<void(int extraTurnCount, std::vector<match3::StartBoostId> extraBoostIds)>;
    struct OutOfTurnsWindowArgs final : RescueWindowArgs {
        Answer InternalCloseCallback;
        int OpeningCount = 0;  // how often it was open in this level before
    };
    void Load(const IWindowArgs& args) override;
    void Close() override;  // asks first

private:
    std::string CountOf(const game::player::DropItem& item) const override;
    void OnBought() override;
    void OnGiveUp() override { Close(); }

    game::library::Row<game::library::MarketLibItem> _marketLibItem;
    Answer _onDone;
};

OutOfTurnsWindow& OpenOutOfTurnsWindow(const OutOfTurnsWindow::OutOfTurnsWindowArgs& args);

}  // namespace ui

#pragma once
#include "ui/windows/level/RescueWindow.h"

namespace ui {

// A timer bomb has gone off, or a snitch got away: a single thing undoes it.
class LevelFailByMechWindow final : public RescueWindow {
public:
    struct LevelFailByMechWindowArgs final : RescueWindowArgs {
        std::function<void(bool success)> InternalCloseCallback;  // told whether the player has paid to go on
        int MechId = 0;                                           // the mechanic whose element would end the round
    };
    void Load(const IWindowArgs& args) override;
    bool PressCross() override { return true; }  // it gives the level up at once, which takes a tap

private:
    void OnBought() override;
    void OnGiveUp() override;

    std::function<void(bool)> _onDone;
    int _buyingBoostId = 0;
};

LevelFailByMechWindow& OpenLevelFailByMechWindow(const LevelFailByMechWindow::LevelFailByMechWindowArgs& args);

}  // namespace ui

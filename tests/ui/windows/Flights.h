#pragma once
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"
#include "ui/components/rewards/GameHudDropController.h"
#include "ui/framework/UiCanvas.h"

// Rewards fly to their counters, and count there as they land.
struct Flights {
    ui::GameHudDropController controller{
        ui::UiCanvas::Instance()->UiUpperLayer(), [](const auto& part, int transactionId) {
            game::player::Player::Instance()->Drop()->ApplyDropPart(part, transactionId);
        }};
};

#pragma once
#include "LogLines.h"
#include "TempFolder.h"
#include "online/OnlineGame.h"
#include "ui/framework/WindowManager.h"

// Where no game has left anything yet, and all that is logged there.
struct FreshDevice {
    LogLines log;
    TempFolder device;
};

// A small phone, held upright, on which somebody plays for the first time, without a server.
struct Phone : FreshDevice, HiddenGame {
    explicit Phone(const app::FirstLevel& first = {.playsAtOnce = true}, bool hasPlayer = false)
        : HiddenGame(device.path, {}, {.width = 270, .height = 480, .first = first, .hasPlayer = hasPlayer}) {}
};

// For tests of anything else than the first visit of a day: what waits for the player there is put aside.
inline void PutGiftsAside() { ui::WindowManager::Instance()->CloseAllWindows(true); }

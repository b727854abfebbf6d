#pragma once
#include "engine/device/OnlineStatus.h"

namespace core {

// The online test, with a switch that lets developers play offline.
struct InternetChecker {
    static constexpr bool& DebugInternetIsOn = engine::OnlineStatus::DebugInternetIsOn;

    static bool IsConnectionAvailable() { return engine::OnlineStatus::Instance()->IsOnline(); }
    static void ToggleDebugInternetConnection() { DebugInternetIsOn = !DebugInternetIsOn; }
};

}  // namespace core

#pragma once
#include "engine/device/OnlineStatus.h"

namespace core {

// The online test, with a switch that lets developers play offline.
struct InternetChecker {
    static inline bool DebugInternetIsOn = true;

    static bool IsConnectionAvailable() { return DebugInternetIsOn && engine::OnlineStatus::Instance()->IsOnline(); }
    static void ToggleDebugInternetConnection() { DebugInternetIsOn = !DebugInternetIsOn; }
};

}  // namespace core

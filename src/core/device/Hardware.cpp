/*
 * Asks the phone's plug-in anew for each fact, and turns its messages about connectivity into the
 * event OnChanged_Connectivity.
 */
#include "core/device/Hardware.h"

#include "base/Text.h"
#include "core/device/Plugins.h"
#include "engine/device/Outside.h"

namespace core {
namespace {

class PluginHardware final : public IHardwareInfo {
public:
    ENetworkType NetworkType() const override {
        // An answer that is no number becomes 0, which is UNKNOWN; other numbers are cast without
        // a check against the enum.
        return static_cast<ENetworkType>(text::ToNumber<int>(AskPlugin(DeviceInfoDelegate, "NetworkType")).value_or(0));
    }
    std::string UsedRamMemory() const override { return AskPlugin(DeviceInfoDelegate, "UsedRamMemory"); }
};

Subscription& ListeningToNetwork() {
    static Subscription messages;
    return messages;
}

void OnPluginMessage(const std::string& object, const std::string& method, const std::string& text) {
    if (object == "DeviceInfoListiner" && method == "OnChanged_Connectivity")
        Hardware::OnChanged_Connectivity(text::Lower(text) == "true");
}

}  // namespace

void Hardware::Initialize() {
    // Listening starts before Register, so that a message sent during that call is heard.
    // Assignment drops the subscription of an earlier Initialize.
    if (engine::Outside* outside = engine::Outside::Instance())
        ListeningToNetwork() = outside->plugins->OnMessage.Add(OnPluginMessage);
    AskPlugin(DeviceInfoReceiver, "Register");
}

void Hardware::Dispose() {
    AskPlugin(DeviceInfoReceiver, "Unregister");
    ListeningToNetwork() = nullptr;
}

const IHardwareInfo& Hardware::Info() {
    static const PluginHardware info;
    return info;
}

}  // namespace core

#pragma once
#include <memory>

#include "engine/device/Outside.h"

// The game's own code for the system of a phone, which is called by these names.
namespace core {

inline constexpr const char DeviceInfoDelegate[] = "DeviceInfoDelegate", DeviceInfoReceiver[] = "DeviceInfoReceiver";

std::string AskPlugin(const char* className, const char* method, const std::vector<std::string>& texts = {});

// On a PC: what can be asked of a device is answered truthfully here, all else by the others.
class DesktopPlugins final : public engine::Plugins {
public:
    explicit DesktopPlugins(std::shared_ptr<engine::Plugins> others = {}) : _others(std::move(others)) {}
    std::string Call(const std::string& className, const std::string& method,
                     const std::vector<std::string>& texts) override;

private:
    void ListenToNetwork(bool listen);

    std::shared_ptr<engine::Plugins> _others;
    Subscription _network;
};

// Prints each call, for developers, and hands it on.
class PrintedPlugins final : public engine::Plugins {
public:
    explicit PrintedPlugins(std::shared_ptr<engine::Plugins> others);
    std::string Call(const std::string& className, const std::string& method,
                     const std::vector<std::string>& texts) override;

private:
    std::shared_ptr<engine::Plugins> _others;
    Subscription _messages;
};

}  // namespace core

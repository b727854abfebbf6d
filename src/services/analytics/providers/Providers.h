#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/Event.h"
#include "base/Json.h"

// What the companies that analyse games offer. Each starts once a program; answers come in a later frame.
namespace services {

using Parameters = std::vector<std::pair<std::string, std::string>>;

class IAttribution {  // tells which campaign has brought the player
public:
    virtual ~IAttribution() = default;
    virtual bool IsStarted() const = 0;
    virtual void SetDebugLog(bool isEnabled) = 0;
    virtual void Initialize(const std::string& developerKey, const std::string& appId) = 0;
    virtual void SetCustomerUserId(const std::string& id) = 0;
    virtual std::string InstallId() const = 0;
    virtual void Start() = 0;
    virtual void UpdateUninstallToken(const std::string& token) = 0;
    virtual void SendEvent(const std::string& name, const Parameters& parameters) = 0;

    struct Purchase {
        std::string publicKey, signature, data, price, currency;
        Parameters parameters;
    };
    virtual void ValidateAndReport(const Purchase& purchase) = 0;

    // Texts as the provider gives them: JSON of what it knows, or why it knows nothing.
    Event<const std::string&> OnConversionData, OnConversionDataFail, OnAppOpenAttribution, OnAppOpenAttributionFailure;
};

class IAppEvents {  // takes events for the social network
public:
    virtual ~IAppEvents() = default;
    virtual bool IsInitialized() const = 0;
    virtual void ActivateApp() = 0;
    virtual void SetAutoLog(bool isEnabled) = 0;  // whether the network records by itself what it notices
    virtual void LogAppEvent(const std::string& name, const Json::Record& parameters) = 0;
};

class IMobileAnalytics {  // takes events of mobile devices, and gives their push tokens
public:
    virtual ~IMobileAnalytics() = default;
    // The status is "Available" if the provider can work here.
    virtual void CheckDependencies(std::function<void(const std::string& status)> onDone) = 0;
    virtual void EnableCollection() = 0;
    virtual bool IsPlatformSupported() const = 0;
    virtual void LogEvent(const std::string& name, const Parameters& parameters) = 0;
    Event<const std::string&> OnToken;
};

class IEngineAnalytics {
public:
    virtual ~IEngineAnalytics() = default;
    virtual bool IsEnabled() const = 0;
    virtual void UserSignedUp(const Parameters& extra) = 0;  // the player has signed up in the game itself
    virtual void LevelComplete(int index, const Parameters& extra) = 0;
    virtual void AchievementUnlocked(const std::string& id) = 0;
};

}  // namespace services

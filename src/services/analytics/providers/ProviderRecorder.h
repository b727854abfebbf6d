#pragma once
#include <deque>

#include "engine/device/Later.h"
#include "services/analytics/providers/Providers.h"

namespace services {

// Stands in for all providers: nobody is told anything. It notes each call, with the values that the provider would
// get, and gives the answers that are set here.
class ProviderRecorder final : public IAttribution,
                               public IAppEvents,
                               public IMobileAnalytics,
                               public IEngineAnalytics {
public:
    static constexpr size_t MostCalls = 1000;

    struct Answers {
        // How attribution answers: "organic", a campaign's name, "failed" or "silent".
        std::string attribution = "organic";
        bool appEvents = true, engineAnalytics = true;
        std::string push = "off";  // the device's token for push messages; "off": it can't have any
    } answers;
    std::deque<std::string> calls;  // the last ones, such as "attribution: Start"
    Event<const std::string&> OnCall;

    bool IsStarted() const override { return _isStarted; }
    void SetDebugLog(bool isEnabled) override;
    void Initialize(const std::string& developerKey, const std::string& appId) override;
    void SetCustomerUserId(const std::string& id) override;
    std::string InstallId() const override { return "recorded"; }
    void Start() override;
    void UpdateUninstallToken(const std::string& token) override;
    void SendEvent(const std::string& name, const Parameters& parameters) override;
    void ValidateAndReport(const Purchase& purchase) override;

    bool IsInitialized() const override { return answers.appEvents; }
    void ActivateApp() override { Note("app events: ActivateApp"); }
    void SetAutoLog(bool isEnabled) override;
    void LogAppEvent(const std::string& name, const Json::Record& parameters) override;

    void CheckDependencies(std::function<void(const std::string&)> onDone) override;
    void EnableCollection() override;
    bool IsPlatformSupported() const override { return true; }
    void LogEvent(const std::string& name, const Parameters& parameters) override;

    bool IsEnabled() const override { return answers.engineAnalytics; }
    void UserSignedUp(const Parameters& extra) override;
    void LevelComplete(int index, const Parameters& extra) override;
    void AchievementUnlocked(const std::string& id) override;

private:
    void Note(std::string call);
    void TellCampaign();

    bool _isStarted = false;
    engine::Later _later;
};

}  // namespace services

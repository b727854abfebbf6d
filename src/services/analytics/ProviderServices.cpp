/*
 * Passes chosen events on to three providers, each in the form that its provider takes.
 * HandleDefault mostly knows an event by its class and reads the members directly; HandleCustom
 * goes by the event's name and picks values out of the record with ValuesOf or TextsOf. The mobile
 * service has an extra step first: Initialize starts a check, and its answer decides whether the
 * service becomes ready.
 */
#include "services/analytics/ProviderServices.h"

#include "base/Log.h"
#include "services/analytics/AnalyticsFaces.h"
#include "services/analytics/RecordValues.h"
#include "services/analytics/Records.h"

namespace services {

// ---- The social network

std::vector<std::string_view> FacebookAnalyticsService::DefaultEvents() const {
    // Each of these has its branch in HandleDefault; a name added here alone would send nothing.
    return {"ACTIVATE_APP", "COMPLETED_REGISTRATION", "ACHIEVED_LEVEL", "UNLOCKED_ACHIEVEMENT"};
}

// The activation is told by its name and ends the method. The three classes below are final and
// unrelated to each other, so at most one of the casts succeeds and an event is sent once at most.
void FacebookAnalyticsService::HandleDefault(const EventData& eventData) {
    if (eventData.Name() == "ACTIVATE_APP") return _provider.ActivateApp();
    if (auto* registration = dynamic_cast<const CompletedRegistrationData*>(&eventData))
        _provider.LogAppEvent("fb_mobile_complete_registration",
                              {{"fb_registration_method", registration->RegistrationMethod}});
    // The numbers go through json::Write here, while OrvexAnalyticsService turns them into texts.
    if (auto* level = dynamic_cast<const AchievedLevelData*>(&eventData))
        _provider.LogAppEvent("fb_mobile_level_achieved", {{"fb_level", json::Write(level->LevelOrder)},
                                                           {"TW_LeftMoves", json::Write(level->LeftMoves)},
                                                           {"TW_TotalHardSpend", json::Write(level->TotalHardSpend)}});
    if (auto* achievement = dynamic_cast<const UnlockedAchievementData*>(&eventData))
        _provider.LogAppEvent("fb_mobile_achievement_unlocked", {{"fb_description", achievement->Description}});
}

void FacebookAnalyticsService::HandleCustom(const EventData& eventData) {
    // An event's name, then the values to send with it. The values must be spelled as in the
    // record's Fields, capitals included: ValuesOf leaves out a name that it doesn't find, without
    // an error.
    static constexpr std::pair<std::string_view, std::string_view> Wanted[] = {
        {"LOADING_PROGRESS", "library, IsComplete, GlobalProgress, ProcessName"},
        {"START_LEVEL", "library, level_id, type"},
        {"FAILED_LEVEL", "library, level_id, type"},
        {"COMPLETE_LEVEL", "library, level_id, type"},
        {"START_TUTORIAL", "library, step"},
        {"COMPLETE_TUTORIAL", "library, step"},
        {"SKIP_TUTORIAL", "library, step"}};
    // The cast isn't checked, so a name may stand in Wanted only if its events are GameEventData.
    // The names differ, so one event matches one row at most.
    for (auto& [name, values] : Wanted)
        if (eventData.Name() == name)
            _provider.LogAppEvent(eventData.Name(), ValuesOf(static_cast<const GameEventData&>(eventData), values));
}

// ---- Mobile analytics with push tokens

void FirebaseAnalyticsService::Initialize() {
    // This only starts the check. The service isn't ready until OnDependenciesChecked has got
    // "Available".
    _provider.CheckDependencies(While(this, [this](const std::string& status) { OnDependenciesChecked(status); }));
}

void FirebaseAnalyticsService::OnDependenciesChecked(const std::string& status) {
    // With any other status the service stays uninitialized: no listener for tokens is added and
    // collection isn't enabled.
    if (status != "Available") return logs::Error("Could not resolve all Firebase dependencies : {}", status);
    // The player is looked up anew for each token, as there may be none, or another one, by the
    // time it comes.
    _tokens = _provider.OnToken.Add([](const std::string& token) {
        if (AnalyticsPlayer* player = AnalyticsPlayer::Instance()) player->SetPushToken(token);
    });
    _provider.EnableCollection();
    // Set last, so that IsInitialized says yes only after the listener is in place and collection
    // is enabled.
    _initializeDirtyFlag = true;
}

void FirebaseAnalyticsService::HandleCustom(const EventData& eventData) {
    const std::string& name = eventData.Name();
    // The names are checked before the cast, which is right only for GameEventData; the three
    // level records are that.
    if (_provider.IsPlatformSupported() &&
        (name == "START_LEVEL" || name == "FAILED_LEVEL" || name == "COMPLETE_LEVEL"))
        _provider.LogEvent(name, TextsOf(static_cast<const GameEventData&>(eventData), "library, level_id"));
}

// ---- The engine's own

std::vector<std::string_view> OrvexAnalyticsService::DefaultEvents() const {
    // Unlike the social network's list this has no ACTIVATE_APP, and HandleDefault has no branch
    // for it.
    return {"COMPLETED_REGISTRATION", "ACHIEVED_LEVEL", "UNLOCKED_ACHIEVEMENT"};
}

void OrvexAnalyticsService::HandleDefault(const EventData& eventData) {
    if (auto* registration = dynamic_cast<const CompletedRegistrationData*>(&eventData))
        _provider.UserSignedUp({{"TW_RegistrationMethod", registration->RegistrationMethod}});
    // The level's number is an argument of its own; the other two go along as texts, so 12 moves
    // left become "12".
    if (auto* level = dynamic_cast<const AchievedLevelData*>(&eventData))
        _provider.LevelComplete(level->LevelOrder, {{"TW_LeftMoves", std::to_string(level->LeftMoves)},
                                                    {"TW_TotalHardSpend", std::to_string(level->TotalHardSpend)}});
    if (auto* achievement = dynamic_cast<const UnlockedAchievementData*>(&eventData))
        _provider.AchievementUnlocked(achievement->Description);
}

}  // namespace services

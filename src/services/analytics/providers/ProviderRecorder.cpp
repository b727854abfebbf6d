/*
 * Turns each call to a provider into one line of text, kept in a bounded list and passed on to
 * whoever listens. Where a provider would answer, the answer is put off through `_later` and built
 * from `answers`, so callers meet the same order as with a real one: the call returns first, the
 * event or callback follows.
 */
#include "services/analytics/providers/ProviderRecorder.h"

#include <fmt/core.h>

namespace services {

// Each pair brings its own leading space, so the result can be put right behind a name: "buy" with
// a=1 and b=2 gives "buy a=1 b=2", and without parameters just "buy".
static std::string Describe(const Parameters& parameters) {
    std::string text;
    for (auto& [name, value] : parameters) text += fmt::format(" {}={}", name, value);
    return text;
}

// Call number 1001 pushes out the first. Listeners get the stored line, after the list has been
// cut.
void ProviderRecorder::Note(std::string call) {
    calls.push_back(std::move(call));
    if (calls.size() > MostCalls) calls.pop_front();
    OnCall(calls.back());
}

// ---- Attribution

void ProviderRecorder::SetDebugLog(bool isEnabled) { Note(fmt::format("attribution: SetDebugLog {}", isEnabled)); }
// The developer key is left out of the note; only the app's id is written.
void ProviderRecorder::Initialize(const std::string& /*developerKey*/, const std::string& appId) {
    Note("attribution: Initialize " + appId);
}
void ProviderRecorder::SetCustomerUserId(const std::string& id) { Note("attribution: SetCustomerUserId " + id); }
void ProviderRecorder::UpdateUninstallToken(const std::string& token) {
    Note("attribution: UpdateUninstallToken " + token);
}
void ProviderRecorder::SendEvent(const std::string& name, const Parameters& parameters) {
    Note(fmt::format("attribution: {}{}", name, Describe(parameters)));
}
// Notes price, currency and parameters only; the key, signature and data of the purchase don't
// appear.
void ProviderRecorder::ValidateAndReport(const Purchase& purchase) {
    Note(
        fmt::format("attribution: purchase {} {}{}", purchase.price, purchase.currency, Describe(purchase.parameters)));
}

void ProviderRecorder::Start() {
    // Set before the note, so a listener of OnCall that asks IsStarted() already hears true.
    _isStarted = true;
    Note("attribution: Start");
    _later.Add([this] { TellCampaign(); });
}

// Reads the answer when it runs, not when Start() was called, so a change made in between still
// counts. Any text but the three special ones is a campaign's name: "spring" is told as both adset
// and campaign, while "organic" leaves a default Json in both.
void ProviderRecorder::TellCampaign() {
    const std::string& answer = answers.attribution;
    if (answer == "silent") return;
    if (answer == "failed") return OnConversionDataFail("no answer");
    const Json campaign = answer == "organic" ? Json() : Json(answer);
    OnConversionData(Json(Json::Record{{"adset", campaign}, {"campaign", campaign}}).Write());
}

// ---- The others

void ProviderRecorder::SetAutoLog(bool isEnabled) { Note(fmt::format("app events: SetAutoLog {}", isEnabled)); }
void ProviderRecorder::LogAppEvent(const std::string& name, const Json::Record& parameters) {
    Note(fmt::format("app events: {} {}", name, Json(parameters).Write()));
}

void ProviderRecorder::CheckDependencies(std::function<void(const std::string&)> onDone) {
    // Fixed at the time of the call, unlike the token below, which is read only when it is told.
    const bool isAvailable = answers.push != "off";
    _later.Add([onDone = std::move(onDone), isAvailable] { onDone(isAvailable ? "Available" : "UnavailableOther"); });
}
void ProviderRecorder::EnableCollection() {
    Note("mobile analytics: EnableCollection");
    _later.Add([this] { OnToken(answers.push); });
}
void ProviderRecorder::LogEvent(const std::string& name, const Parameters& parameters) {
    Note(fmt::format("mobile analytics: {}{}", name, Describe(parameters)));
}

void ProviderRecorder::UserSignedUp(const Parameters& extra) {
    Note("engine analytics: UserSignedUp" + Describe(extra));
}
void ProviderRecorder::LevelComplete(int index, const Parameters& extra) {
    Note(fmt::format("engine analytics: LevelComplete {}{}", index, Describe(extra)));
}
void ProviderRecorder::AchievementUnlocked(const std::string& id) {
    Note("engine analytics: AchievementUnlocked " + id);
}

}  // namespace services

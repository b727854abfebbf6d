/*
 * Prints to standard output what the game records for analytics and what the recorder that stands
 * in for providers is called with. UseAnalytics first gives the recorder its answers and then, if
 * printing is wanted, adds two listeners, which it hands to the caller as Subscriptions. Records
 * go through PrintRecord, calls straight to Print.
 */
#include "app/AnalyticsPrinter.h"

#include <fmt/core.h>

#include <cstdio>

#include "base/Secrets.h"
#include "base/Text.h"
#include "services/Outside.h"
#include "services/analytics/AnalyticsController.h"
#include "services/analytics/GameEventData.h"
#include "services/analytics/LevelRecords.h"
#include "services/analytics/RecordValues.h"

namespace app {

// Not into the log: that travels in reports of errors.
static void Print(const std::string& line) {
    std::puts(logs::WithoutSecrets(line).c_str());  // where that fails, as on a full disk, the game goes on
    std::fflush(stdout);
}

// NoSuchGoal is written by way of Json, so that it is compared as text like the other values.
static bool IsNeutral(const std::string& text) {
    return text.empty() || text == "0" || text == Json(double{services::LevelData::NoSuchGoal}).Write();
}

// What the class adds to the values that all records have.
static std::string OwnValuesOf(const services::GameEventData& record) {
    // Counted once, from a record with no values of its own. The loop below starts at this index,
    // so the common values must be written first: if there are 10, a record of 12 shows those at
    // 10 and 11.
    static const size_t common = [] {
        struct Common final : services::GameEventData {
            Common() : GameEventData("", services::EBroadcastChannel::Default) {}
        };
        return std::get<Json::Record>(json::Write(Common()).value).size();
    }();
    std::string text = record.type.empty() ? "" : " type=" + record.type;
    // Has to have a name, as the values below refer into it.
    const Json all = json::Write(record);
    const auto& values = std::get<Json::Record>(all.value);
    for (size_t i = common; i < values.size(); ++i)
        if (const std::string value = services::TextOf(values[i].second); !IsNeutral(value))
            text += fmt::format(" {}={}", values[i].first, value);
    return text;
}

static void PrintRecord(const services::EventData& event, const std::vector<std::string>& services) {
    const auto* record = dynamic_cast<const services::GameEventData*>(&event);
    if (!record) return;
    Print(fmt::format("{} [{}]{} -> {}", event.Name(), record->TableName(), OwnValuesOf(*record),
                      services.empty() ? "nobody" : text::Replace(text::Join(services, ", "), "services::", "")));
}

Subscriptions UseAnalytics(const AnalyticsOptions& options) {
    services::Outside& outside = *services::Outside::Instance();
    outside.recorder->answers = options.answers;
    if (options.hasPush) outside.mobileAnalytics = outside.recorder;
    Subscriptions printing;
    if (!options.isPrinted) return printing;
    printing += services::AnalyticsController::OnDelivered.Add(PrintRecord);
    printing += outside.recorder->OnCall.Add([](const std::string& call) { Print("    " + call); });
    return printing;
}

}  // namespace app

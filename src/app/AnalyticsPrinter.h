#pragma once
#include "services/analytics/providers/ProviderRecorder.h"

namespace app {

// How providers of analytics are stood in for, and whether somebody watches what they are told.
struct AnalyticsOptions {
    bool isPrinted = false;
    services::ProviderRecorder::Answers answers;
    bool hasPush = false;
};

// Sets this up for a session that has just begun.
Subscriptions UseAnalytics(const AnalyticsOptions& options);

}  // namespace app

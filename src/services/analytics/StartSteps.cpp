/*
 * Builds the analytics services in two steps and hands ownership of each to the one
 * AnalyticsController. The services get their providers from `outside`, which has to be filled
 * before either step.
 */
#include "services/analytics/StartSteps.h"

#include "services/analytics/AnalyticsController.h"
#include "services/analytics/AppsFlyerAnalyticsService.h"
#include "services/analytics/DizoravadAnalyticsService.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/ProviderServices.h"
#include "services/analytics/Records.h"

namespace services {

void InitAnalyticsServices(const Outside& outside) {
    AnalyticsController& analytics = *AnalyticsController::Instance();
    // Both providers are dereferenced without a test, so neither may be null here.
    analytics.AddService(std::make_unique<FacebookAnalyticsService>(*outside.appEvents));
    analytics.AddService(std::make_unique<OrvexAnalyticsService>(*outside.engineAnalytics));
}

void AddAnalyticsServices(const Outside& outside) {
    AnalyticsController& analytics = *AnalyticsController::Instance();
    // The one provider that may be null. Attribution takes the pointer as it is, while the
    // Firebase service is made only if there is something to refer to.
    IMobileAnalytics* mobile = outside.mobileAnalytics.get();
    analytics.AddService(std::make_unique<DizoravadAnalyticsService>());
    analytics.AddService(std::make_unique<AppsFlyerAnalyticsService>(*outside.attribution, mobile));
    if (mobile) analytics.AddService(std::make_unique<FirebaseAnalyticsService>(*mobile));
    // Comes last, so that the services added above are in place when the event goes out.
    GameAnalyticsController::LogEvent(SessionsData("start"));
}

}  // namespace services

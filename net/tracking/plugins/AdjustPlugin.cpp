/*
 * Sets up the attribution service and keeps what it reports back in shared fields. The service
 * calls the functions handed over in the config; an event for a purchase is built here but sent by
 * AdjustTracking.
 */
#include "net/tracking/plugins/AdjustPlugin.h"

#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "platform/Attribution.h"

AttributionConfig AdjustPlugin::BuildAdjustConfig(std::string_view appToken) {
  return {.appToken = std::string(appToken),
          .sandbox = CompanyDevices::CompanyDevice(),
          .log = [](const std::string& line) { Attribution_latestMessage = line; },
          .attributionChanged = &AdjustPlugin::attributionChangedDelegate,
          .deferredDeeplink =
              [](const std::string& url) {
                Log::Info("Adjust - I got the deferred deeplink url ", url);
                DeeplinkArrived().Run(url);
              }};
}

void AdjustPlugin::attributionChangedDelegate(const InstallReport& report) {
  Attribution_network = report.network;
  Attribution_adgroup = report.adgroup;
  Attribution_campaign = report.campaign;
  Attribution_trackerName = report.trackerName;
  Attribution_trackerToken = report.trackerToken;
  // Unlike the fields above, the label outlives a later report that comes without one.
  if (!report.clickLabel.empty()) clickLabelInstall = report.clickLabel;
}

AttributionEvent AdjustPlugin::BuildTrackChargeEvent(double amount) {
  // The token must have been linked before, which AdjustTracking::AddEventToken does for
  // Events::REVENUE_IAP.
  return {.token = REVENUE_TOKEN, .revenue = amount, .currency = std::string(CURRENCY)};
}

/*
 * Writes down what the service would be sent, and plays back its answers through the callbacks
 * kept by Start.
 */
#include "platform/Attribution.h"

#include "engine/data/Text.h"
#include "engine/scene/World.h"
#include "platform/TrackingFile.h"

static constexpr std::string_view kAttributionName = "Adjust";

static AttributionConfig& config = PerWorld();

void Attribution::Start(const AttributionConfig& with) {
  // Kept first, since the log call below and later reports use the kept copy.
  config = with;
  const std::string_view environment = config.sandbox ? "sandbox" : "production";
  TrackingFile::Add(kAttributionName, Json().Set("start", environment));
  config.log(Concat("Started for the ", environment, " environment"));
}

void Attribution::Track(const AttributionEvent& event) {
  Json facts;
  facts.Set("event", event.token);
  // Without revenue the currency is left out too.
  if (event.revenue != 0) facts.Set("revenue", event.revenue).Set("currency", event.currency);
  if (!event.parameters.empty()) facts.Set("properties", event.parameters);
  TrackingFile::Add(kAttributionName, facts);
}

void Attribution::Report(const InstallReport& report) {
  // Reaches the listener given to Start, so Start must come first.
  config.attributionChanged(report);
}

void Attribution::ReportDeeplink(const std::string& url) {
  config.deferredDeeplink(url);
}

/*
 * Packs each event or purchase into one object and adds it to the tracking file under a shared
 * service name. The started flag is kept apart from this, one for each world, for those who ask
 * whether the network is ready.
 */
#include "platform/SocialEvents.h"

#include "engine/scene/World.h"
#include "platform/TrackingFile.h"

static constexpr std::string_view kSocialEventsName = "Facebook";

static bool& isStarted = PerWorld(false);

void SocialEvents::Start() {
  isStarted = true;
}

bool SocialEvents::started() {
  return isStarted;
}

void SocialEvents::LogEvent(std::string_view name, float valueToSum, const Json& parameters) {
  Json facts;
  // The caller's parameters stay nested, so their names cannot clash with "event" or "value".
  facts.Set("event", name).Set("value", valueToSum).Set("properties", parameters);
  TrackingFile::Add(kSocialEventsName, facts);
}

void SocialEvents::LogPurchase(float amount, std::string_view currency, const Json& parameters) {
  Json facts;
  facts.Set("revenue", amount).Set("currency", currency).Set("properties", parameters);
  TrackingFile::Add(kSocialEventsName, facts);
}

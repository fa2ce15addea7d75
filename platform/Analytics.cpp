/*
 * Stands in for both services by writing what they would receive to the tracking file. Player
 * facts are held back until an event carries them.
 */
#include "platform/Analytics.h"

#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "platform/TrackingFile.h"

static constexpr std::string_view kProduct = "Amplitude", kMobile = "Firebase";

// What the service knows of the player. An event is written with what changed since the last one.
static Json &known = PerWorld(), &changed = PerWorld();
MobileAnalytics::Status& MobileAnalytics::status = PerWorld(Status::Available);

void Analytics::Start(std::string_view, std::string_view deviceId) {
  TrackingFile::Add(kProduct, Json().Set("start", deviceId));
}

void Analytics::SetUserId(std::string_view id) {
  TrackingFile::Add(kProduct, Json().Set("identify", id));
}

void Analytics::SetUserProperties(const Json& properties) {
  for (const auto& [name, value] : properties.Members()) {
    // Coins that stay at 5 are not noted again. Going from 5 to 6 and back to 5 between two events
    // still leaves a 5 to be written. Names missing from the call keep their old value.
    if (known.Has(name) && known[name] == value) continue;
    known.Set(name, value);
    changed.Set(name, value);
  }
}

void Analytics::LogEvent(std::string_view name, const Json& properties) {
  Json facts;
  facts.Set("event", name).Set("properties", properties);
  // Emptied as it is written, so the next event has no "player" unless something changes again.
  if (!changed.empty()) facts.Set("player", std::exchange(changed, {}));
  TrackingFile::Add(kProduct, facts);
}

void Analytics::LogRevenue(std::string_view productId, int quantity, double price,
                           std::string_view receipt, std::string_view) {
  Json facts;
  facts.Set("revenue", price).Set("product", productId).Set("quantity", quantity);
  TrackingFile::Add(kProduct, facts.Set("receipt", receipt));
}

void MobileAnalytics::Check(Callback<void(Status)> then) {
  // The status is read when the answer is given, not when it was asked for.
  Tween::Delay(nullptr, 0, [then] { then(status); });
}

void MobileAnalytics::LogEvent(std::string_view name) {
  TrackingFile::Add(kMobile, Json().Set("event", name));
}

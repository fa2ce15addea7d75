/*
 * Adds a stored number of seconds to the local and UTC clock. The times for the game go through
 * Seconds(), which is 0 off test devices, while the GetSimulated ones take mSeconds() whatever the
 * device. A change goes first into the cached value, then into the settings, and only then to the
 * listeners.
 */
#include "app/support/DateTimeCheat.h"

#include "app/NotificationCenter.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Clock.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <limits>
#include <optional>

static constexpr std::string_view kStoredSeconds = "DebugTimeDateCheat";

// Read once: the clock is asked many times a frame.
static std::optional<int>& storedSeconds = PerWorld();

Event<>& DateTimeCheat::simulatedDateChanged = PerWorld();

int DateTimeCheat::mSeconds() {
  if (!storedSeconds) storedSeconds = Prefs::GetInt(kStoredSeconds);
  return *storedSeconds;
}

int DateTimeCheat::Seconds() {
  return CompanyDevices::CompanyDevice() ? mSeconds() : 0;
}

static TimeSpan Ahead(int seconds) {
  return TimeSpan::FromTicks(seconds * TimeSpan::kTicksPerSecond);
}

DateTime DateTimeCheat::Now() {
  return Clock::localNow() + Ahead(Seconds());
}
DateTime DateTimeCheat::UtcNow() {
  return Clock::utcNow() + Ahead(Seconds());
}
DateTime DateTimeCheat::Today() {
  return Now().date();
}
DateTime DateTimeCheat::ServerNow() {
  return UtcNow();
}

// ---- moving it ----

static void Changed(bool postNotification, Object* sender) {
  // Raised even without postNotification. The new distance is already cached here, so a listener
  // that asks Now() gets the moved time.
  DateTimeCheat::simulatedDateChanged();
  if (postNotification)
    NotificationCenter::DefaultCenter()->PostNotification(sender, "OnDeferredReady");
}

static void Move(int64_t seconds, bool postNotification, Object* sender) {
  using Limits = std::numeric_limits<int>;
  // Added up in 64 bits and then clamped, so a clock already at the int limit stays there instead
  // of wrapping round.
  const int64_t moved = DateTimeCheat::mSeconds() + seconds;
  storedSeconds = static_cast<int>(std::clamp<int64_t>(moved, Limits::min(), Limits::max()));
  Prefs::SetInt(kStoredSeconds, *storedSeconds);
  Changed(postNotification, sender);
}

void DateTimeCheat::AddSeconds(int seconds, bool postNotification, Object* sender) {
  Move(seconds, postNotification, sender);
}
void DateTimeCheat::AddDays(int days, bool postNotification, Object* sender) {
  // Widened before multiplying: 25000 days are 2,160,000,000 seconds, more than an int holds.
  Move(int64_t{days} * 86400, postNotification, sender);
}
void DateTimeCheat::ResetDate(Object* sender) {
  // Set to 0 rather than emptied, so the next question need not read the settings.
  storedSeconds = 0;
  Prefs::DeleteKey(kStoredSeconds);
  Changed(true, sender);
}

// ---- for debug pages ----

DateTime DateTimeCheat::GetSimulatedDateTime() {
  return Clock::localNow() + Ahead(mSeconds());
}
DateTime DateTimeCheat::GetSimulatedUTCDateTime() {
  return Clock::utcNow() + Ahead(mSeconds());
}
std::string DateTimeCheat::GetSimulatedDate() {
  return GetSimulatedDateTime().Format("MM/dd/yyyy HH:mm");
}

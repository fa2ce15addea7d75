/*
 * Reads and writes times as text, falling back to the current UTC time or to the caller's default.
 */
#include "app/support/KVQDateTime.h"

#include "engine/data/Clock.h"
#include "engine/data/Log.h"

DateTime KVQDateTime::Parse(std::string_view text) {
  DateTime time;
  if (FromText(text, time)) return time;
  Log::Error("KVQDateTime.Parse(). Couldn't parse: ", text, ", returning DateTime.UtcNow.");
  return Clock::utcNow();
}

DateTime KVQDateTime::Parse(std::string_view text, DateTime defaultValue) {
  // Relies on FromText leaving its target alone when it fails.
  FromText(text, defaultValue);
  return defaultValue;
}

std::string KVQDateTime::SerializeInvariant(DateTime time) {
  return time.Format("MM/dd/yyyy HH:mm:ss");
}

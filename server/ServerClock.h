#pragma once
// The one clock of the server, for all games, remembered in its database. People move it through
// /local/clock, games by the setting that they send along. Routes get its time as `now`.

#include "engine/data/ClockSetting.h"

#include <mutex>
#include <optional>

class Database;

class ServerClock {
 public:
  void Start(Database& database);  // goes on from the machine's time as last noted

  // All only inside a transaction. Two games started side by side in one data folder have a
  // server each on the same database, so that is where the clock really is.
  void Load(Database& database);
  void Move(Database& database, const ClockSetting& setting);
  void Note(Database& database);  // the machine's time, now and then

  ClockSetting setting() const;  // from any thread

 private:
  mutable std::mutex mutex_;
  ClockSetting setting_;
  std::optional<TimeSpan> noted_;
};

#pragma once
// The one clock of the server, for all games, remembered in its database. People move it through
// /local/clock, games by the setting that they send along. Routes get its time as `now`.

#include "engine/data/ClockSetting.h"

#include <mutex>

class Database;

class ServerClock {
 public:
  // Both only while nobody else uses the database.
  void Load(Database& database);
  void Move(Database& database, const ClockSetting& setting);

  ClockSetting setting() const;  // from any thread

 private:
  mutable std::mutex mutex_;
  ClockSetting setting_;
};

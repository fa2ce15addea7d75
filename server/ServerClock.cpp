/*
 * Keeps the clock's setting and the machine's time in the table clock, with a copy of the setting
 * in memory that the mutex guards.
 */
#include "server/ServerClock.h"

#include "engine/data/MachineTime.h"
#include "server/Database.h"
#include "server/Tables.h"

static const Tables kServerClockTables("clock",
                                       {"CREATE TABLE clock (setting TEXT, machine TEXT);"
                                        "INSERT INTO clock (setting) VALUES ('0 0')"},
                                       2);

void ServerClock::Start(Database& database) {
  for (const auto& row : database.Run("SELECT machine FROM clock")) MachineTime::GoOnFrom(row[0]);
  Load(database);
}

// After a stop, time goes on from the last note at least, whatever the machine's date shows.
void ServerClock::Note(Database& database) {
  const TimeSpan steady = MachineTime::steady();
  // The first call writes at once, as noted_ is still empty. After that, 59 seconds since the last
  // note return here and 60 write.
  if (noted_ && steady - *noted_ < TimeSpan::FromMinutes(1)) return;
  noted_ = steady;
  database.Run("UPDATE clock SET machine = ?", MachineTime::ToKeep());
}

void ServerClock::Load(Database& database) {
  const std::lock_guard lock(mutex_);
  setting_ = {};
  for (const auto& row : database.Run("SELECT setting FROM clock")) FromText(row[0], setting_);
}

void ServerClock::Move(Database& database, const ClockSetting& setting) {
  // Another server may have moved the row. Load locks mutex_ itself, so it has to run before the
  // lock below: a std::mutex can't be locked twice by one thread.
  Load(database);
  const std::lock_guard lock(mutex_);
  if (setting <= setting_) return;
  database.Run("UPDATE clock SET setting = ?", setting);
  setting_ = setting;
}

ClockSetting ServerClock::setting() const {
  const std::lock_guard lock(mutex_);
  return setting_;
}

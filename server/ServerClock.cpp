#include "server/ServerClock.h"

#include "server/Database.h"
#include "server/Tables.h"

static const Tables kServerClockTables("clock", {"CREATE TABLE clock (setting TEXT);"
                                                 "INSERT INTO clock VALUES ('0 0')"});

void ServerClock::Load(Database& database) {
  const std::lock_guard lock(mutex_);
  for (const auto& row : database.Run("SELECT setting FROM clock")) FromText(row[0], setting_);
}

void ServerClock::Move(Database& database, const ClockSetting& setting) {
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

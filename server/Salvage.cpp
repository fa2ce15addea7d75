#include "server/Salvage.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "server/Tables.h"

#include <memory>
#include <sqlite3.h>
#include <vector>

namespace {

using Handle = std::unique_ptr<sqlite3, decltype(&sqlite3_close)>;
using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

Handle Open(const std::string& path) {
  sqlite3* handle = nullptr;
  sqlite3_open(path.c_str(), &handle);
  return {handle, sqlite3_close};
}

Statement Prepare(const Handle& db, const std::string& sql) {
  sqlite3_stmt* statement = nullptr;
  sqlite3_prepare_v2(db.get(), sql.c_str(), -1, &statement, nullptr);
  return {statement, sqlite3_finalize};
}

bool Run(const Handle& db, const std::string& sql) {
  return sqlite3_exec(db.get(), sql.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK;
}

struct Part {
  std::string name, sql;
};
std::vector<Part> PartsOf(const Handle& db, const char* type) {
  const Statement parts =
      Prepare(db, Concat("SELECT name, sql FROM sqlite_master WHERE type = '", type,
                         "' AND sql NOT NULL AND name NOT LIKE 'sqlite_%'"));
  const auto text = [&](int column) {
    return reinterpret_cast<const char*>(sqlite3_column_text(parts.get(), column));
  };
  std::vector<Part> found;
  while (parts && sqlite3_step(parts.get()) == SQLITE_ROW) found.push_back({text(0), text(1)});
  return found;
}

// A page may have become that of another table, whose rows have texts, or nothing, where this one
// has numbers.
bool IsAnothers(sqlite3_stmt* row) {
  for (int i = 1; i < sqlite3_column_count(row); ++i)
    if (const char* const type = sqlite3_column_decltype(row, i);
        type && std::string_view(type) == "INTEGER" &&
        sqlite3_column_type(row, i) != SQLITE_INTEGER)
      return true;
  return false;
}

// Rows stand in pages, in the order of their numbers. So behind some that can't be read others can.
// The few tables without numbers are read up to there.
// Whether that was all; `rows` counts them.
bool CopyRows(const Handle& from, const Handle& to, const std::string& table, int& rows) {
  constexpr int kMostInAPage = 10'000;
  constexpr sqlite3_int64 kLast = sqlite3_int64{1} << 50;
  Statement read =
      Prepare(from, Concat("SELECT rowid, * FROM ", table, " WHERE rowid >= ? ORDER BY rowid"));
  if (!read)
    read = Prepare(from, Concat("SELECT row_number() OVER () - 1, * FROM ", table, " WHERE ? = 0"));
  if (!read) return false;
  const int columns = sqlite3_column_count(read.get()) - 1;
  const std::vector<std::string> places(size_t(columns), "?");
  const Statement write =
      Prepare(to, Concat("INSERT OR IGNORE INTO ", table, " VALUES (", Join(places, ","), ")"));
  bool whole = true;
  int failed = 0;
  for (sqlite3_int64 next = 0; next < kLast; next += ++failed < kMostInAPage ? 1 : next + 1) {
    sqlite3_reset(read.get());
    sqlite3_bind_int64(read.get(), 1, next);
    int step;
    for (; (step = sqlite3_step(read.get())) == SQLITE_ROW; failed = 0) {
      const sqlite3_int64 number = sqlite3_column_int64(read.get(), 0);
      if (number < next) break;  // pages that lead back to each other
      next = number + 1;
      if (IsAnothers(read.get())) {
        whole = false;
        continue;
      }
      for (int i = 1; i <= columns; ++i)
        sqlite3_bind_value(write.get(), i, sqlite3_column_value(read.get(), i));
      rows += sqlite3_step(write.get()) == SQLITE_DONE;
      sqlite3_reset(write.get());
    }
    if (step == SQLITE_DONE) return whole;
    whole = false;
  }
  return false;
}

}  // namespace

bool Salvage::Copy(const std::string& damaged, const std::string& path) {
  const Handle from = Open(damaged), to = Open(path);
  bool usable = Run(to, "PRAGMA synchronous = OFF; BEGIN");
  const std::vector<Part> tables = PartsOf(from, "table");
  std::vector<std::string> lacking;
  for (const auto& [name, sql] : tables) {
    usable = usable && Run(to, sql);
    int rows = 0;
    if (!usable || CopyRows(from, to, name, rows)) continue;
    lacking.push_back(Concat(name, " (", rows, " are left)"));
    usable = name != Tables::kStepsTaken;  // without which the others mean nothing
  }
  for (const auto& [name, sql] : PartsOf(from, "index")) Run(to, sql);
  usable = usable && !tables.empty() && Run(to, "COMMIT");
  if (!usable) {
    Files::Remove(path);
    return false;
  }
  Log::Error(path, lacking.empty() ? " has all that was in it"
                                   : Concat(" lacks something in: ", Join(lacking, ", ")));
  return true;
}

#include "server/Database.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "server/Salvage.h"

#include <filesystem>
#include <optional>
#include <random>
#include <sqlite3.h>
#include <stdexcept>

static constexpr int kPatience = 2000;  // ms, while somebody else looks into the file

static std::optional<std::mt19937_64> seeded;

// In place of the library's own functions, which nobody can foresee.
static void DrawFromSeed(sqlite3* db) {
  const auto number = [](sqlite3_context* call, int, sqlite3_value**) {
    sqlite3_result_int64(call, static_cast<sqlite3_int64>((*seeded)()));
  };
  const auto bytes = [](sqlite3_context* call, int, sqlite3_value** count) {
    std::string drawn(static_cast<size_t>(sqlite3_value_int(*count)), '\0');
    for (char& byte : drawn) byte = static_cast<char>((*seeded)());
    sqlite3_result_blob(call, drawn.data(), static_cast<int>(drawn.size()), SQLITE_TRANSIENT);
  };
  sqlite3_create_function(db, "random", 0, SQLITE_UTF8, nullptr, number, nullptr, nullptr);
  sqlite3_create_function(db, "randomblob", 1, SQLITE_UTF8, nullptr, bytes, nullptr, nullptr);
}

static std::string SetAside(const std::string& path) {
  std::string other;
  for (int n = 1; other.empty() || Files::Exists(other); ++n) other = Concat(path, ".broken-", n);
  Log::Error(path, " is damaged; kept as ", other);
  std::error_code absent;
  for (const char* part : {"", "-wal", "-shm"})
    std::filesystem::rename(path + part, other + part, absent);
  return other;
}

static void Close(sqlite3* db) {
  while (sqlite3_stmt* const statement = sqlite3_next_stmt(db, nullptr))
    sqlite3_finalize(statement);
  sqlite3_close(db);
}

Database::Database(const std::string& path) {
  Files::MakeFolder(std::filesystem::absolute(path).parent_path());
  if (Open(path)) return;
  db_.reset();
  if (!Salvage::Copy(SetAside(path), path))
    Log::Error("Nothing in it can be read: starting afresh");
  if (!Open(path)) throw std::runtime_error("Cannot replace " + path);
}

bool Database::Open(const std::string& path) {
  sqlite3* handle = nullptr;
  sqlite3_open(path.c_str(), &handle);
  statements_.clear();
  db_.reset(handle, Close);
  sqlite3_busy_timeout(handle, kPatience);
  if (seeded) DrawFromSeed(handle);
  try {
    // In a copy made by hand an index may lack rows, which the quick check doesn't see.
    if (Run("PRAGMA integrity_check(1)").at(0)[0] != "ok") return false;
    RunScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
    return true;
  } catch (const std::exception& error) {
    const int code = sqlite3_errcode(handle);
    if (code == SQLITE_NOTADB || code == SQLITE_CORRUPT) return false;
    throw std::runtime_error(Concat("Cannot open ", path, ": ", error.what()));
  }
}

void Database::Copy(const std::string& path, const std::string& to) {
  Database source;
  sqlite3* handle = nullptr;
  const int opened = sqlite3_open_v2(path.c_str(), &handle, SQLITE_OPEN_READWRITE, nullptr);
  source.db_.reset(handle, Close);
  if (opened != SQLITE_OK) throw std::runtime_error(Concat("There is no ", path));
  sqlite3_busy_timeout(handle, kPatience);
  source.Run("VACUUM INTO ?", to);
}

void Database::Seed(int seed) {
  seeded.emplace(seed);
}

void Database::KeepLatest(int most, std::string_view table, const std::string& game,
                          const std::string& player, std::string_view column) {
  Run(Concat("DELETE FROM ", table, " WHERE rowid IN (SELECT rowid FROM ", table,
             " WHERE game = ? AND ", column, " = ? ORDER BY rowid DESC LIMIT -1 OFFSET ?)"),
      game, player, most);
}

void Database::RunScript(const std::string& sql) {
  if (sqlite3_exec(db_.get(), sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
    throw std::runtime_error(sqlite3_errmsg(db_.get()));
}

// They stay, as preparing one takes longer than most of them run.
sqlite3_stmt* Database::Prepared(std::string_view sql) {
  if (const auto known = statements_.find(sql); known != statements_.end()) return known->second;
  sqlite3_stmt* raw = nullptr;
  if (sqlite3_prepare_v2(db_.get(), sql.data(), int(sql.size()), &raw, nullptr) != SQLITE_OK)
    throw std::runtime_error(sqlite3_errmsg(db_.get()));
  return statements_[std::string(sql)] = raw;
}

Database::Rows Database::RunWith(std::string_view sql, std::initializer_list<std::string> values) {
  sqlite3_stmt* const raw = Prepared(sql);
  const auto end = [](sqlite3_stmt* statement) {
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
  };
  const std::unique_ptr<sqlite3_stmt, decltype(end)> run(raw);
  int place = 0;
  for (const std::string& value : values) {
    sqlite3_bind_text(raw, ++place, value.data(), int(value.size()), SQLITE_STATIC);
  }
  Rows rows;
  int step;
  while ((step = sqlite3_step(raw)) == SQLITE_ROW) {
    auto& row = rows.emplace_back();
    for (int column = 0; column < sqlite3_column_count(raw); ++column) {
      const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(raw, column));
      row.emplace_back(text ? text : "", size_t(sqlite3_column_bytes(raw, column)));
    }
  }
  if (step != SQLITE_DONE) throw std::runtime_error(std::string(sqlite3_errmsg(db_.get())));
  return rows;
}

Database::Transaction::Transaction(Database& database) : database_(database) {
  database_.Run("BEGIN IMMEDIATE");
}

Database::Transaction::~Transaction() {
  sqlite3* const db = database_.db_.get();
  if (!sqlite3_get_autocommit(db)) sqlite3_exec(db, "ROLLBACK", nullptr, nullptr, nullptr);
}

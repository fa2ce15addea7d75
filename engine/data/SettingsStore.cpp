#include "engine/data/SettingsStore.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"

#include <atomic>
#include <cmath>
#include <condition_variable>
#include <ctime>
#include <filesystem>
#include <limits>
#include <mutex>
#include <optional>
#include <sqlite3.h>
#include <thread>
#include <utility>

namespace fs = std::filesystem;

namespace {

// Marks the file as ours ("WGst"), so that no other program's database is ever changed.
constexpr int kFileMark = 0x57477374;
// A game that is just quitting may hold the file for a moment.
constexpr int kPatienceMs = 1000;

using Database = std::unique_ptr<sqlite3, decltype(&sqlite3_close)>;
using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

Statement Prepare(sqlite3* db, const char* sql) {
  sqlite3_stmt* statement = nullptr;
  sqlite3_prepare_v2(db, sql, -1, &statement, nullptr);
  return {statement, sqlite3_finalize};
}

bool Run(sqlite3* db, const char* sql) {
  return sqlite3_exec(db, sql, nullptr, nullptr, nullptr) == SQLITE_OK;
}

std::optional<int> ReadNumber(sqlite3* db, const char* sql) {
  const Statement statement = Prepare(db, sql);
  if (sqlite3_step(statement.get()) != SQLITE_ROW) return std::nullopt;
  return sqlite3_column_int(statement.get(), 0);
}

SettingsStore::Value ReadValue(sqlite3_stmt* row, int column) {
  switch (sqlite3_column_type(row, column)) {
    case SQLITE_INTEGER:
      return int64_t(sqlite3_column_int64(row, column));
    case SQLITE_FLOAT:
      return sqlite3_column_double(row, column);
    case SQLITE_NULL:  // how the database writes "not a number"
      return std::numeric_limits<double>::quiet_NaN();
    default: {
      const auto* text = static_cast<const char*>(sqlite3_column_blob(row, column));
      return std::string(text ? text : "", size_t(sqlite3_column_bytes(row, column)));
    }
  }
}

void Bind(sqlite3_stmt* statement, int place, std::string_view text) {
  sqlite3_bind_text(statement, place, text.data() ? text.data() : "", int(text.size()),
                    SQLITE_STATIC);
}

void Bind(sqlite3_stmt* statement, int place, const SettingsStore::Value& value) {
  if (const auto* number = std::get_if<int64_t>(&value)) {
    sqlite3_bind_int64(statement, place, *number);
  } else if (const auto* fraction = std::get_if<double>(&value)) {
    sqlite3_bind_double(statement, place, *fraction);
  } else {
    Bind(statement, place, std::string_view(std::get<std::string>(value)));
  }
}

enum class Opened { kYes, kInUse, kUnusable, kNotOurs };

Opened Open(const std::string& path, Database& db, SettingsStore::Values& values) {
  sqlite3* handle = nullptr;
  sqlite3_open_v2(path.c_str(), &handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
  db.reset(handle);
  sqlite3_busy_timeout(handle, kPatienceMs);
  const auto fail = [&] {
    const int code = sqlite3_errcode(handle);
    Log::Error("Settings in ", path, ": ", sqlite3_errmsg(handle));
    if (code == SQLITE_BUSY) return Opened::kInUse;
    return code == SQLITE_NOTADB || code == SQLITE_CORRUPT ? Opened::kNotOurs : Opened::kUnusable;
  };

  // Exclusive, so that two games never mix their states in one file.
  if (!Run(handle, "PRAGMA locking_mode = EXCLUSIVE")) return fail();
  const std::optional<int> tables = ReadNumber(handle, "SELECT count(*) FROM sqlite_master");
  if (!tables) return fail();
  if (*tables > 0 && ReadNumber(handle, "PRAGMA application_id") != kFileMark) {
    return Opened::kNotOurs;
  }

  // With the write-ahead log and full synchronisation a finished commit survives a power cut at
  // the cost of one wait for the disk.
  if (!Run(handle, "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL")) return fail();
  if (*tables == 0) {
    const std::string create = "BEGIN; PRAGMA application_id = " + std::to_string(kFileMark) +
                               "; CREATE TABLE settings (key TEXT PRIMARY KEY, value)"
                               " WITHOUT ROWID; COMMIT";
    if (!Run(handle, create.c_str())) return fail();
  }

  const Statement check = Prepare(handle, "PRAGMA quick_check(1)");
  if (sqlite3_step(check.get()) != SQLITE_ROW) return fail();
  if (std::get<std::string>(ReadValue(check.get(), 0)) != "ok") return Opened::kNotOurs;

  const Statement rows = Prepare(handle, "SELECT key, value FROM settings");
  int step;
  while ((step = sqlite3_step(rows.get())) == SQLITE_ROW) {
    values.emplace(std::get<std::string>(ReadValue(rows.get(), 0)), ReadValue(rows.get(), 1));
  }
  return step == SQLITE_DONE ? Opened::kYes : fail();
}

std::string AsidePath(const std::string& path, int number) {
  return path + ".broken-" + std::to_string(number);
}

void SetAside(const std::string& path) {
  std::string other;
  for (int n = 1; other.empty() || fs::exists(other); ++n) {
    other = AsidePath(path, n);
  }
  Log::Error("Settings in ", path, " cannot be read; kept as ", other, ", starting afresh");
  std::error_code error;
  for (const char* part : {"", "-wal", "-shm", "-journal"}) {
    fs::rename(path + part, other + part, error);
  }
}

}  // namespace

// The file and the thread that writes it. What waits to be written is one map, in which a later
// flush replaces values of earlier ones: however slow the disk, only the newest state is written,
// in one transaction.
class SettingsFile {
 public:
  using Changes = std::map<std::string, std::optional<SettingsStore::Value>>;  // none: removed

  explicit SettingsFile(Database db) : db_(std::move(db)), thread_([this] { Work(); }) {}

  ~SettingsFile() {
    {
      const std::lock_guard lock(mutex_);
      quitting_ = true;
    }
    wake_.notify_all();
    thread_.join();
  }

  void Write(Changes changes) {
    {
      const std::lock_guard lock(mutex_);
      changes.merge(waiting_);
      waiting_ = std::move(changes);
      requested_ = true;
    }
    wake_.notify_all();
  }

  // Writes what still waits, also after an earlier failure.
  bool Finish() {
    std::unique_lock lock(mutex_);
    if (!waiting_.empty()) requested_ = true;
    wake_.notify_all();
    wake_.wait(lock, [this] { return !requested_ && !writing_; });
    return waiting_.empty();
  }

  bool failing() const { return failing_; }

 private:
  void Work() {
    std::unique_lock lock(mutex_);
    while (true) {
      wake_.wait(lock, [this] { return requested_ || quitting_; });
      if (!requested_) return;
      requested_ = false;
      writing_ = true;
      Changes changes = std::move(waiting_);
      waiting_.clear();
      lock.unlock();
      const bool written = Store(changes);
      lock.lock();
      if (!written) waiting_.merge(changes);
      failing_ = !written;
      writing_ = false;
      wake_.notify_all();
    }
  }

  bool Store(const Changes& changes) {
    // REPLACE would first delete the old row, and so write more pages.
    const Statement set = Prepare(db_.get(),
                                  "INSERT INTO settings VALUES (?, ?) ON CONFLICT(key)"
                                  " DO UPDATE SET value = excluded.value");
    const Statement remove = Prepare(db_.get(), "DELETE FROM settings WHERE key = ?");
    bool ok = Run(db_.get(), "BEGIN IMMEDIATE");
    for (auto change = changes.begin(); ok && change != changes.end(); ++change) {
      const auto& [key, value] = *change;
      sqlite3_stmt* statement = value ? set.get() : remove.get();
      Bind(statement, 1, std::string_view(key));
      if (value) Bind(statement, 2, *value);
      ok = sqlite3_step(statement) == SQLITE_DONE;
      sqlite3_reset(statement);
    }
    if (ok && Run(db_.get(), "COMMIT")) return true;
    if (!failing_) Log::Error("Settings could not be saved: ", sqlite3_errmsg(db_.get()));
    Run(db_.get(), "ROLLBACK");
    return false;
  }

  Database db_;
  std::mutex mutex_;
  std::condition_variable wake_;
  Changes waiting_;
  bool requested_ = false, writing_ = false, quitting_ = false;
  std::atomic<bool> failing_ = false;
  std::thread thread_;  // last: it uses all of the above
};

SettingsStore::SettingsStore(const std::string& path) {
  if (path.empty()) return;
  Files::MakeFolder(fs::absolute(path).parent_path());
  std::error_code error;
  const bool wasThere = fs::exists(path, error), cutToNothing = fs::file_size(path, error) == 0;
  Database db(nullptr, sqlite3_close);
  Opened opened = Open(path, db, values_);
  if (opened == Opened::kNotOurs) {
    db.reset();
    values_.clear();
    SetAside(path);
    opened = Open(path, db, values_);
  }
  if (opened == Opened::kYes) {
    file_ = std::make_unique<SettingsFile>(std::move(db));
    // Not only in the run that set the file aside: that one may have ended before its first flush.
    lost_ = values_.empty() && (cutToNothing || fs::exists(AsidePath(path, 1), error));
    return;
  }
  values_.clear();
  atStart_ = opened == Opened::kInUse ? Trouble::kInUse : Trouble::kCannotOpen;
  Log::Error("Nothing will be remembered in ", path);
  // An empty file would pass for a damaged one next time.
  if (!wasThere && opened != Opened::kInUse && fs::file_size(path, error) == 0)
    fs::remove(path, error);
}

SettingsStore::~SettingsStore() {
  FlushNow();
}

int64_t SettingsStore::GetInt(std::string_view key, int64_t fallback) const {
  const auto found = values_.find(key);
  const auto* value = found == values_.end() ? nullptr : std::get_if<int64_t>(&found->second);
  return value ? *value : fallback;
}

double SettingsStore::GetFraction(std::string_view key, double fallback) const {
  const auto found = values_.find(key);
  const auto* value = found == values_.end() ? nullptr : std::get_if<double>(&found->second);
  return value ? *value : fallback;
}

std::string SettingsStore::GetText(std::string_view key, std::string_view fallback) const {
  const auto found = values_.find(key);
  const auto* value = found == values_.end() ? nullptr : std::get_if<std::string>(&found->second);
  return value ? *value : std::string(fallback);
}

Json SettingsStore::GetJson(std::string_view key) const {
  auto known = parsed_.find(key);
  if (known == parsed_.end())
    known = parsed_.emplace(key, Json::Parse(GetText(key)).value_or(Json())).first;
  return known->second;
}

void SettingsStore::SetInt(std::string_view key, int64_t value) {
  Set(key, value);
}
void SettingsStore::SetFraction(std::string_view key, double value) {
  Set(key, value);
}
void SettingsStore::SetText(std::string_view key, std::string_view value) {
  Set(key, std::string(value));
}

void SettingsStore::Set(std::string_view key, Value value) {
  const auto found = values_.find(key);
  if (found == values_.end()) {
    values_.emplace(key, std::move(value));
  } else if (found->second == value) {
    return;  // a full save writes hundreds of values, of which few have changed
  } else {
    found->second = std::move(value);
  }
  NoteChange(key);
}

void SettingsStore::NoteChange(std::string_view key) {
  changed_.emplace(key);
  if (const auto known = parsed_.find(key); known != parsed_.end()) parsed_.erase(known);
}

void SettingsStore::Remove(std::string_view key) {
  const auto found = values_.find(key);
  if (found == values_.end()) return;
  NoteChange(key);
  values_.erase(found);
}

void SettingsStore::Clear() {
  for (const auto& [key, value] : values_) NoteChange(key);
  values_.clear();
}

std::vector<std::string> SettingsStore::Keys() const {
  std::vector<std::string> keys;
  for (const auto& [key, value] : values_) keys.push_back(key);
  return keys;
}

void SettingsStore::Flush() {
  if (!file_ || changed_.empty()) return;
  if (const auto prepare = std::exchange(beforeFlush, nullptr)) {  // which may itself ask for one
    prepare();
    beforeFlush = prepare;
  }
  SettingsFile::Changes changes;
  for (const std::string& key : changed_) {
    const auto found = values_.find(key);
    changes[key] = found == values_.end() ? std::nullopt : std::optional(found->second);
  }
  changed_.clear();
  ++flushes_;
  file_->Write(std::move(changes));
}

bool SettingsStore::FlushNow() {
  Flush();
  return file_ && file_->Finish();
}

void SettingsStore::Retry() {
  if (trouble() == Trouble::kCannotWrite) file_->Write({});
}

SettingsStore::Trouble SettingsStore::trouble() const {
  return file_ && file_->failing() ? Trouble::kCannotWrite : atStart_;
}

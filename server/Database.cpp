#include "server/Database.h"

#include "engine/data/Files.h"

#include <filesystem>
#include <sqlite3.h>
#include <stdexcept>

Database::Database(const std::string& path) {
  Files::MakeFolder(std::filesystem::absolute(path).parent_path());
  if (sqlite3_open(path.c_str(), &db_) != SQLITE_OK) {
    const std::string error = sqlite3_errmsg(db_);
    sqlite3_close(db_);
    throw std::runtime_error("Cannot open " + path + ": " + error);
  }
  sqlite3_busy_timeout(db_, 2000);  // somebody may be looking into the file
  Run("PRAGMA journal_mode = WAL");
  Run("PRAGMA synchronous = NORMAL");
}

Database::~Database() {
  sqlite3_close(db_);
}

Database::Rows Database::RunWith(std::string_view sql, std::initializer_list<std::string> values) {
  sqlite3_stmt* raw = nullptr;
  sqlite3_prepare_v2(db_, sql.data(), int(sql.size()), &raw, nullptr);
  const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> statement(raw, sqlite3_finalize);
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
  if (step != SQLITE_DONE) throw std::runtime_error(std::string(sqlite3_errmsg(db_)));
  return rows;
}

#pragma once
// The server's memory: an SQLite file in which each group of addresses keeps tables of its own.
// What a finished request has written survives the end of the process.

#include "engine/data/Text.h"

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

class Database {
 public:
  using Rows = std::vector<std::vector<std::string>>;

  explicit Database(const std::string& path);
  ~Database();

  // One prepared statement with a value for each "?". Answers the rows found, as texts, and
  // throws when the statement fails.
  template <class... Values>
  Rows Run(std::string_view sql, const Values&... values) {
    return RunWith(sql, {ToText(values)...});
  }

 private:
  Rows RunWith(std::string_view sql, std::initializer_list<std::string> values);

  sqlite3* db_ = nullptr;
};

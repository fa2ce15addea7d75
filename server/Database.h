#pragma once
// The server's memory: an SQLite file in which each subject keeps tables of its own. What a
// finished request has written survives the end of the process.

#include "engine/data/Text.h"

#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

class Database {
 public:
  using Rows = std::vector<std::vector<std::string>>;

  // A file that is damaged, or no database at all, is renamed, and a new one begun with all that
  // can be read of it. Throws when the file cannot be used for another reason.
  explicit Database(const std::string& path);

  // A new file with all that is in this one, though a server is writing into it. Throws when that
  // fails.
  static void Copy(const std::string& path, const std::string& to);

  // For tests: all that is drawn at random, such as the ids of new players, is the same each time.
  // To be called before there is a database, and for a new one: an old one has had these ids.
  static void Seed(int seed);

  // One prepared statement with a value for each "?". Answers the rows found, as texts, and
  // throws when the statement fails.
  template <class... Values>
  Rows Run(std::string_view sql, const Values&... values) {
    return RunWith(sql, {ToText(values)...});
  }
  // Of 24 letters and digits.
  std::string NewId() { return Run("SELECT lower(hex(randomblob(12)))")[0][0]; }
  // The first value of each row.
  template <class... Values>
  std::vector<std::string> Column(std::string_view sql, const Values&... values) {
    std::vector<std::string> column;
    for (const auto& row : Run(sql, values...)) column.push_back(row[0]);
    return column;
  }
  // Of a player's rows in that table only the latest stay, or of what else its `column` names.
  void KeepLatest(int most, std::string_view table, const std::string& game,
                  const std::string& player, std::string_view column = "player");
  // Any number of statements without values.
  void RunScript(const std::string& sql);

  // What is written while it lives is undone, unless it is committed.
  class Transaction {
   public:
    explicit Transaction(Database& database);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    void Commit() { database_.Run("COMMIT"); }

   private:
    Database& database_;
  };

 private:
  Database() = default;
  bool Open(const std::string& path);  // false for a damaged file
  Rows RunWith(std::string_view sql, std::initializer_list<std::string> values);
  sqlite3_stmt* Prepared(std::string_view sql);

  std::shared_ptr<sqlite3> db_;
  std::map<std::string, sqlite3_stmt*, std::less<>> statements_;
};

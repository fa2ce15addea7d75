/*
 * Runs the table steps that a database hasn't had yet. Each Tables object adds its steps to one
 * shared list, and BringUpToDate compares that list with the counts in steps_taken, all in one
 * transaction.
 */
#include "server/Tables.h"

#include "server/Database.h"

#include <map>
#include <stdexcept>

// A function, because subjects announce themselves before main begins.
static std::multimap<std::string, std::vector<std::string>>& Subjects() {
  static std::multimap<std::string, std::vector<std::string>> subjects;
  return subjects;
}

Tables::Tables(std::string subject, std::vector<std::string> steps, int first) {
  // Fills up the front so that a step's number is its index plus one. With `first` 3, a single
  // step lies at index 2, and a database that has taken 2 runs only that.
  steps.insert(steps.begin(), size_t(first - 1), "");
  Subjects().emplace(std::move(subject), std::move(steps));
}

void Tables::BringUpToDate(Database& database) {
  Database::Transaction transaction(database);
  database.Run("CREATE TABLE IF NOT EXISTS steps_taken (subject TEXT PRIMARY KEY, steps INTEGER)");
  for (const auto& [subject, steps] : Subjects()) {
    // A multimap keeps both entries of a doubled name, which is how it can be noticed here.
    if (Subjects().count(subject) > 1) throw std::runtime_error("Two subjects are " + subject);
    int taken = 0;
    for (const auto& row : database.Run("SELECT steps FROM steps_taken WHERE subject = ?", subject))
      FromText(row[0], taken);
    if (size_t(taken) > steps.size())
      throw std::runtime_error(
          "A newer game server has used this data folder: start that one, or take another folder");
    for (; size_t(taken) < steps.size(); ++taken) {
      try {
        database.RunScript(steps[size_t(taken)]);
      } catch (const std::exception& error) {
        throw std::runtime_error(Concat("Step ", taken + 1, " of ", subject, ": ", error.what()));
      }
      database.Run("REPLACE INTO steps_taken VALUES (?, ?)", subject, taken + 1);
    }
  }
  transaction.Commit();
}

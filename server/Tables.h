#pragma once
// The tables of one subject, as the steps that led to them. The database knows how many steps of
// each subject it has had and gets the rest when the server starts. So a step that has been shipped
// is never changed: a new one is added behind it.
//
//   const Tables kTables("pets", {"CREATE TABLE pets (game TEXT, player TEXT, name TEXT)",
//                                 "ALTER TABLE pets ADD COLUMN fed INTEGER DEFAULT 0"});

#include <string>
#include <vector>

class Database;

class Tables {
 public:
  static constexpr const char* kStepsTaken = "steps_taken";  // the table that counts them

  // A step may hold several statements. It touches the tables of no other subject. `first` is the
  // number of the first one, where that stands for all before it.
  Tables(std::string subject, std::vector<std::string> steps, int first = 1);

  // All steps that are due, or none: throws when one fails, two subjects share a name, or a newer
  // server has taken steps that this one doesn't know.
  static void BringUpToDate(Database& database);
};

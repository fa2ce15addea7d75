#pragma once
// What a feature gives the tests of the whole game to try. It stands in the file ForProgram.cpp of
// the folder with the feature's tests, which is built into program_tests and goes with the feature:
//
//   static const WonPlace mysteryGift({"events/gifts", GameId::Pocketril, 50, ...});

#include <map>
#include <source_location>
#include <string>
#include <utility>
#include <vector>

template <class Row>
class Registered {
 public:
  explicit Registered(Row row, std::source_location from = std::source_location::current()) {
    Rows().emplace(std::pair(from.file_name(), from.line()), std::move(row));
  }
  // By file, so that nothing depends on the order of linking.
  static std::vector<Row> All() {
    std::vector<Row> all;
    for (const auto& [from, row] : Rows()) all.push_back(row);
    return all;
  }

 private:
  static std::map<std::pair<std::string, unsigned>, Row>& Rows() {
    static std::map<std::pair<std::string, unsigned>, Row> rows;
    return rows;
  }
};

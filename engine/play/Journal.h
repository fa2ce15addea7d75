#pragma once
// What has happened since a script last asked, for commands such as `tracked`. It lives in a static
// variable, keeps only the latest records, and is empty again in a fresh world.

#include "engine/data/Json.h"

#include <deque>
#include <string_view>
#include <vector>

class Journal {
 public:
  static constexpr size_t kLongest = 1000;

  Journal();
  Journal(const Journal&) = delete;

  void Add(Json record);
  // Oldest first. With a value, only the records that have it as that member; the others stay.
  std::vector<Json> Take(std::string_view member = {}, std::string_view value = {});

 private:
  std::deque<Json> records_;
};

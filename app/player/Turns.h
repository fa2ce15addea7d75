#pragma once
// Several wait for something that only one can have at a time, such as the player's attention: who
// has waited longest comes first. Kept with the save.

#include <string>
#include <string_view>
#include <vector>

class Turns {
 public:
  explicit constexpr Turns(std::string_view key) : key_(key) {}

  int Last(std::string_view name) const;  // the higher, the later; -1: never
  bool IsLatest(std::string_view name) const;
  void Take(std::string_view name) const;  // no spaces in it

 private:
  std::vector<std::string> Taken() const;  // the latest last

  std::string_view key_;
};

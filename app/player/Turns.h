#pragma once
// Several wait for something that only one can have at a time, such as the player's attention: who
// has waited longest comes first. Kept with the save, by name and day.

#include <string>

class Turns {
 public:
  explicit constexpr Turns(std::string_view key) : key_(key) {}

  int Last(std::string_view name) const;       // the higher, the later; -1: never
  int DaysSince(std::string_view name) const;  // many when never
  std::string Latest() const;                  // empty: nobody yet
  void Take(std::string_view name) const;

 private:
  std::string_view key_;  // the day of each one's last turn, the latest last
};

#pragma once
// The points that a player has earned in one run of an event, and how many of them the server has
// counted. Both are saved, so points earned offline or before a kill go with a later report. A
// report names the total beside what is new, so one that is sent twice counts once.

#include "engine/data/Json.h"

class ReportedPoints {
 public:
  explicit ReportedPoints(std::string_view key) : key_(key) {}  // of the settings

  void Begin(int run);  // goes on with what is saved of that run; another one starts at 0
  void Add(int points);
  void AddToRun(int run, int points) { Begin(run), Add(points); }
  void ServerCounts(int points);

  int total() const { return total_; }
  int pending() const { return total_ - counted_; }  // below 0 only by the debug pages
  Json Report(std::string_view name) const;          // {name: pending, "total": total}

 private:
  void Save() const;

  std::string_view key_;
  int run_ = 0, total_ = 0, counted_ = 0;
};

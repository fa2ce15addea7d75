#pragma once
// The points that a player has earned in one run of an event, and how many of them the server has
// counted. Both are saved, so points earned offline or before a kill go with a later report. A
// report names the total beside what is new, so one that is sent twice counts once.
//
// What each of his devices has earned is kept as well (app/player/Tally.h). So what one has earned
// offline comes to what the others have, however often their saves are joined:
//
//   static const JoinedSetting crowns("ccCrowns", ReportedPoints::Join);

#include "app/player/EventProgression.h"

struct PointsOfRun : EventProgression {
  explicit PointsOfRun(std::string_view key) : key(key) {}

  std::string_view key;
  int run = -1, total = 0, counted = 0;
  Json byDevice;

  std::string_view Key() const override { return key; }
};

class ReportedPoints {
 public:
  explicit ReportedPoints(std::string_view key) : kept_(key) {}  // of the settings

  void Begin(const RunId& run);  // goes on with what is saved of that run; another one starts at 0
  void Add(int points);
  void ServerCounts(int points);

  static Json Join(const Json& own, const Json& other);  // of two saves

  int total() const { return kept_.total; }
  int pending() const { return kept_.total - kept_.counted; }  // below 0 only by the debug pages
  Json Report(std::string_view name) const;                    // {name: pending, "total": total}

 private:
  PointsOfRun kept_;
};

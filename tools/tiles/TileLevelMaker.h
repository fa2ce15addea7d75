#pragma once
// Makes the levels of the letter-tile game, one after the other and the same on every machine.
// Words are laid over a shape until it is full; what else the grid then spells fills up the
// answers. Of many such grids the best is kept.

#include "engine/data/Random.h"
#include "games/tiles/level/ZVTLevel.h"
#include "games/tiles/level/ZVTWords.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace KVQ::Tilewhirl {

class TileLevelMaker {
 public:
  using Words = std::vector<std::string>;
  static constexpr int kLevels = 1800;
  static constexpr size_t kShortest = 3, kLongest = 7;

  // No grid spells one of `unwanted`, whichever way. Those of `later` are common, but not everybody
  // knows them: no early level asks for one.
  TileLevelMaker(const Words& common, const Words& unwanted, const Words& later);
  Json Make(int number);  // from 1; throws std::runtime_error when it finds none

 private:
  struct Plan {
    int tiles, answers;
    size_t longest;
  };
  struct Candidate {
    Json record;
    int flaws;
  };
  using Spelled = std::map<std::string, std::vector<TilePath>>;

  static Plan PlanOf(int number);
  static Spelled Search(ZVTLevel& level, const ZVTWords& words);
  Json FromLetters(const Rows<char>& letters) const;
  Json FromPlan(const Plan& plan, int number);
  const Rows<int>& ShapeOf(int tiles);
  std::optional<Candidate> Try(const Rows<int>& shape, const Plan& plan, int number);
  bool Fill(ZVTLevel& level, const Plan& plan, int number);
  bool Lay(ZVTLevel& level, const std::string& word, size_t mostNew);
  bool IsFresh(const std::string& word, int number) const;
  bool IsEasyEnough(const std::string& word, int number) const;

  std::map<size_t, Words> byLength_;
  ZVTWords common_, unwanted_;
  std::set<std::string> later_;
  std::set<std::string> unwantedLetters_;
  std::map<std::string, int> lastAsked_;  // in which level
  std::map<const Rows<int>*, int> shapeUses_;
  StableRandom random_{99};
};

}  // namespace KVQ::Tilewhirl

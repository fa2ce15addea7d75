#pragma once
// A chapter as its file describes it: each level names its board and overlays by number. The
// chapters that the level manager generates are stored in the same form.

#include "games/blocks/board/LevelMechanic.h"
#include "games/blocks/goals/Goal.h"

#include <optional>

namespace Tessarock {

struct LevelRef {
  int levelId = 0;
  std::vector<GoalRef> goals;
  int layoutId = 0;                                          // from 1
  int dotLayoutId = 0, stoneLayoutId = 0, loopLayoutId = 0;  // 0: none
  int colorsToRemove = 0;
  std::vector<LevelMechanicMetadata> additionalMechanics;

  bool HasDot() const { return dotLayoutId > 0; }
  bool HasStone() const { return stoneLayoutId > 0; }
  bool HasLoop() const { return loopLayoutId > 0; }  // Nothing calls this yet.

  bool operator==(const LevelRef&) const = default;
};

struct ChapterRef {
  int chapterId = 0;  // below 1: the tutorial chapter
  std::vector<LevelRef> levels;

  // Sorted. Nothing when the text is no chapter, or one without levels.
  static std::optional<ChapterRef> Parse(std::string_view text);
  std::string ToString() const;
  void Sort();
  const LevelRef& FirstLevel() const { return levels.at(0); }
  const LevelRef& LastLevel() const { return levels.at(levels.size() - 1); }

  bool operator==(const ChapterRef&) const = default;
};

}  // namespace Tessarock

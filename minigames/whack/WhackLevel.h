#pragma once
// Five words, of which one does not belong, and the pool from which such levels are drawn.

#include "engine/scene/World.h"

#include <string>
#include <vector>

namespace KVQ::Minigames::Whack {

struct WhackWord {
  std::string word;
  bool incorrect = false;  // the odd one, which is to be hit
};

struct WhackLevel {
  static constexpr int kWords = 5;
  static constexpr float timerPercentage = 0.9975852f;

  int levelIndex = 0;
  std::vector<WhackWord> whackWords;

  static float TimeRemaining();  // the seconds that a level has; fewer with each one
};

std::string ToText(const WhackWord& word);
std::string ToText(const WhackLevel& level);

class WhackDataParser {
 public:
  static inline bool& initialized = PerWorld(false);
  static inline std::vector<WhackLevel> levels;  // not yet drawn

  static void Initialize();
  static WhackLevel GetWhackLevel();  // none comes again before all have come
};

}  // namespace KVQ::Minigames::Whack

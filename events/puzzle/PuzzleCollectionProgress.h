#pragma once
// What the puzzle collection keeps: each value under a settings key of its own, and the count of
// levels between two pieces.

#include "app/player/EventProgression.h"
#include "app/player/Prefs.h"
#include "engine/scene/World.h"
#include "words/levels/GameplayMode.h"

// Reads and writes one key, as if it were a variable.
template <class T>
struct PuzzleSetting {
  std::string_view key;
  T fallback{};

  T operator()() const;
  void Set(const T& value) const;
  void Delete() const { Prefs::DeleteKey(key); }
};

struct PuzzleCollectionEcon {
  // Levels without a piece between two with one.
  static inline int &min_lvl_interval = PerWorld(2), &max_lvl_interval = PerWorld(2);
};

struct PuzzleCollectionV2_EventProgress : Progression {
  int timestamp = 0;      // of the run
  int lastLevel = 0;      // on which the last piece was placed
  int levelsLapsed = -1;  // since then; -1 before the first
  int levelInterval = 0;
  GameplayMode lastMode = GameplayMode::NormalProgression;
  std::string lastModeSecondaryId;  // of that level's pack

 protected:
  std::string_view OtherKeys() const override { return "pzl_"; }
};

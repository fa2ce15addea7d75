#pragma once
// What is known of a run before anything is made for it, for the parts that App itself stands on.
// Everybody else asks App::Game() and App::IsQuitting().

#include "app/behavior/WordGames.h"

struct ThisRun {
  static inline WordGames::GameNames game = WordGames::GameNames::None;
  static inline bool quitting = false;
};

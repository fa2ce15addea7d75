#pragma once
// A screen that opens over lobby, level or mini-game. Each feature brings its own;
// WaysBetweenScreensTest.cpp leads from and to them.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "tests/program/Registered.h"

struct OverlayRow {
  const char* name;
  SceneType type;
  bool (*offered)();
  void (*open)();
  bool sellsFor = false;  // the store may open above it
};
using Overlay = Registered<OverlayRow>;

// In the games of the letter wheel by the way that a player goes, through the queue of windows.
// Elsewhere a level may be a window itself.
inline bool HasQuietLevels() {
  return kWordGames.HasRunning() || App::Game() == GameId::Larderlux;
}

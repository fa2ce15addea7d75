#pragma once
// The one settings store of the running game: everything it remembers between runs. Written values
// are on disk after the frame. Until the program opens its file, as in tests, they live in memory.

#include "engine/data/SettingsStore.h"
#include "engine/scene/Callback.h"

class Settings {
 public:
  static SettingsStore& store();
  static void Open(const std::string& path);
  // The save of the game that the options name, in its own folder. When they name none, they name
  // the built-in one from here on. After the content is open.
  static void OpenGame();
  // The save could not be opened. The game must not begin then: it would take its player for a
  // newcomer, and keep nothing.
  static bool unopened();
  // The game ends after this frame and starts anew in the same window. In between, when nothing is
  // left that knows the settings as they are, `change` puts others in their place.
  static void StartAnewWith(Action change);
  static bool awaitNewStart();
  static void StayAsTheyAre();  // For tests: they do after all.
  // In a process that has just been forked: from now on the save in the folder that the options
  // name, where a copy of the present one lies.
  static void GoOnAfterFork();
  // Returns when all is on disk: for pause and quit.
  static bool FlushNow();
  // Values are about to go to disk. What is written now goes in one with them: for records that
  // follow from others.
  static Event<>& saving;
  static Event<>& written;  // the same, after all those: for who looks at what has changed
};

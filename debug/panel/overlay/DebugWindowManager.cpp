/*
 * Makes a debug window when it is first asked for and keeps it in a map by its type's name.
 */
#include "debug/panel/overlay/DebugWindowManager.h"

#include "common/resources/MoldkitsFromFolder.h"

DESCRIBE(DebugWindowManager, Component) {}

SceneObject* DebugWindowManager::Window(std::string_view type) {
  Ref<SceneObject>& window = loadedWindows[std::string(type)];
  // The reference points into the map, so the copy is stored by this assignment. A failed copy
  // leaves the entry empty, and the next call tries again.
  if (!window) window = Get<MoldkitsFromFolder>()->CopyByType("DebugWindowManager", type, false);
  return window;
}

/*
 * Gathers requests to save the settings into one flush at the end of the frame; with no instance
 * to queue on, it flushes at once.
 */
#include "app/player/PrefsSerializationManager.h"

#include "app/SceneManagers.h"
#include "engine/play/Settings.h"

static const SceneManager<PrefsSerializationManager> manager(kAllGames, "PrefsSerializationManager",
                                                             SceneType::Bootstrap, 0);

bool PrefsSerializationManager::SaveKeystash() {
  PrefsSerializationManager* const queue = Instance();
  if (queue)
    queue->QueueSavePrefs();
  else
    Settings::store().Flush();
  return !queue;
}

Routine PrefsSerializationManager::SaveAtEndOfFrame() {
  co_await EndOfFrame();
  Settings::store().Flush();
  // Cleared last, so a request starts a new routine only after this flush.
  shouldSaveThisFrame = false;
}

/*
 * Observes the ready notification from creation on, and asks at start whether the event came
 * earlier, so the ready work is done in either order.
 */
#include "app/scenes/WGLaunchSceneManager.h"

#include "app/LevelGenerator.h"
#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "engine/scene/Type.h"

DESCRIBE(WGLaunchSceneManager, Component) {
  FUNCTIONS(OnDeferredReady);
}

void WGLaunchSceneManager::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, ZareRir::ON_DEFERRED_READY);
}

void WGLaunchSceneManager::OnStart() {
  LobbyStarts().Run();
  if (ZareRir::DeferredEventHasFired()) OnDeferredReady();
}

void WGLaunchSceneManager::OnDeferredReady() {
  // The notification and OnStart can both lead here; the first call sets the flag and the second
  // returns.
  if (std::exchange(doneThisBefore, true)) return;
  DoLevelsDataRequest();
  LobbyReady().Run();
}

void WGLaunchSceneManager::DoLevelsDataRequest() {
  if (const LevelGenerator* levels = LevelGenerator::InUse()) levels->bringUp();
}

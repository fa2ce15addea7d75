/*
 * Remembers the tip that began last; MustWait checks it and the window queue, so tips come one at
 * a time.
 */
#include "events/board/BoardTip.h"

#include "engine/scene/Object.h"
#include "engine/scene/SceneObject.h"
#include "ui/windows/WGWindowManager.h"

static Ref<SceneObject> shown;

bool BoardTip::MustWait(const SceneObject* tip) {
  const auto* const windows = WGWindowManager::Instance();
  return (windows && windows->HasQueuedWindows()) || (shown && shown.get() != tip);
}

void BoardTip::Begin(SceneObject& tip) {
  shown = &tip;
}

/*
 * On creation it hooks the button it finds, so that a click copies currentPoint into
 * PurchasePoint::current for the purchases that follow.
 */
#include "net/tracking/PurchasePointTracker.h"

#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

DESCRIBE(PurchasePointTracker, Component) {
  FIELDS(currentPoint);
}

void PurchasePointTracker::OnCreated() {
  if (Button* button = Get<Button>())
    button->clicked.Add(this, &PurchasePointTracker::OnClick);
  else
    Log::Warning("PurchasePointTracker: No panelry button found.");
}

#include "net/tracking/PurchasePointTracker.h"

#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"

static const auto described = Describe<PurchasePointTracker, Component>("PurchasePointTracker")
                                  .Field("currentPoint", &PurchasePointTracker::currentPoint);

TrackerPurchasePoints PurchasePoint::current = TrackerPurchasePoints::Unknown;
static const ResetWith reset([] { PurchasePoint::current = TrackerPurchasePoints::Unknown; });

void PurchasePointTracker::OnCreated() {
  if (Button* button = Get<Button>())
    button->clicked.Add(this, &PurchasePointTracker::OnClick);
  else
    Log::Warning("PurchasePointTracker: No panelry button found.");
}

#include "debug/panel/DebugText.h"
#include "events/balloon/WGPrizeBalloonManager.h"

static const DebugText text("GetPrizeBalloonInfo", [] {
  const WGPrizeBalloonManager* const balloon = WGPrizeBalloonManager::Instance();
  return balloon ? balloon->GetEligibilityInfo() : "Prize Balloon Feature Not Present";
});

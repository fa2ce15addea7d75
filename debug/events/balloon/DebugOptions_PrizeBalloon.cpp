// Two switches that make the prize balloon come, and the report of why it does not.

#include "debug/panel/DebugPage.h"
#include "events/balloon/WGPrizeBalloonManager.h"

namespace {

class DebugOptions_PrizeBalloon : public BrannochDebugOptionsParent<DebugOptions_PrizeBalloon> {
  void List(DebugRows& rows) override {
    rows.Back("Resets");
    rows.In("Prize Balloon");
    rows.Edits("UseNetworkPurchaser", "Hack Non Purchaser", 0,
               &WGPrizeBalloonManager::hack_setNonPurchaser);
    rows.Edits("ForceToShowBalloon", "Hack Force to Show Balloon", 0,
               &WGPrizeBalloonManager::hack_forceToShow);
    rows.Hud("CheckEligibility", "Check Eligibility", 1, "Prize Balloon Eligibility HUD",
             "GetPrizeBalloonInfo")
        .HidesPanel();
  }
};

const DebugPage::Entry<DebugOptions_PrizeBalloon> page(kAllGames);

}  // namespace

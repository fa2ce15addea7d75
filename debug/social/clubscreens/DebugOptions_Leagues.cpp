// The windows that wait on the clubs' screens.

#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "social/clubscreens/scene/LeaguesWindowManager.h"

namespace {

using KVQ::Social::Leagues::LeaguesWindowManager;

// Looks the manager up at each call and does not keep it, because it exists only while the clubs'
// screens are open.
const DebugText queued("GetLeaguesQueuedWindows", [] {
  const LeaguesWindowManager* const windows = LeaguesWindowManager::Instance();
  return windows ? windows->DebugQueuedWindows() : "The clubs' screens are not open.";
});

class DebugOptions_Leagues : public BrannochDebugOptionsParent<DebugOptions_Leagues> {
  void List(DebugRows& rows) override {
    rows.BackToMain("Leagues Hacks");
    rows.In("UI");
    // The last name has to be exactly that of the DebugText above, which supplies the text. The
    // condition below uses the same instance lookup, so the row depends on the clubs' screens too.
    rows.Hud("QueuedWindowsTraceHUD", "Queued Windows HUD", 100, "Queued Windows",
             "GetLeaguesQueuedWindows")
        .Needs(LeaguesWindowManager::Instance, "Only on the clubs' screens.");
  }
};

const DebugPage::Entry<DebugOptions_Leagues> page(kAllGames);

}  // namespace

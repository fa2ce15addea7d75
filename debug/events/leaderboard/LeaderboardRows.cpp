#include "debug/panel/DebugPage.h"
#include "events/leaderboard/LeaderboardEventHandler.h"

static auto Add(int apples) {
  return
      [apples](LeaderboardEventHandler& event) { event.UpdateProgressionToServer(apples, false); };
}

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("Leaderboard");
  rows.Button("AddOneGoldenApple", "+1 Apple", 7, Add(1));
  rows.Button("SubtractOneGoldenApple", "-1 Apple", 7, Add(-1));
  rows.Button("AddTenGoldenApples", "+10 Apples", 7, Add(10));
  rows.Button("SubtractTenGoldenApples", "-10 Apples", 7, Add(-10));
});

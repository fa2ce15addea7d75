// Crowns for whichever clash runs: that of the clubs, that of two players, or both.

#include "debug/panel/DebugPage.h"
#include "events/crownclash/PvpCrownClashEvent.h"
#include "social/clubclash/ClubClashEvent.h"

static void AddCrowns(int crowns) {
  if (ClubClashEvent::Instance) ClubClashEvent::Instance->AddHackedCrowns(crowns);
  if (PvpCrownClashEvent::Instance) PvpCrownClashEvent::Instance->AddHackedCrowns(crowns);
}

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  const auto add = [&](const char* member, const char* label, int crowns) {
    rows.Button(member, label, 6, [crowns] { AddCrowns(crowns); })
        .Needs([] { return ClubClashEvent::Instance || PvpCrownClashEvent::Instance; },
               "No clash is running.");
  };
  rows.In("Crown Clash Crowns");
  add("AddCrowns5000", "Add Crowns 5000", 5000);
  add("AddCrowns50k", "Add Crowns 50k", 50000);
});

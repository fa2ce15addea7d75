/*
 * Registers two ways through the trail event for the program's tests. One wins it by reporting 999
 * completed levels at once. The other wins a single level, opens the event window and lets a day
 * pass, so that the broken wagon offers its repair.
 */
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "events/trail/OnTheTrailEventHandler.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonEvent.h"

static const WonEvent onTheTrailWon({"events/trail", GameId::Lexomire, "OnTheTrail",
                                     [](WGEventHandler& event) { event.OnLevelComplete(999); }});

static const WayToStore trailStore({
    "events/trail",
    GameId::Lexomire,
    41,
    "Green",
    StoreVisitor::End::kSaleBought,
    [](StoreVisitor& player) {
      player.Do("event OnTheTrail");
      OnTheTrailEventHandler& trail = *OnTheTrailEventHandler::Instance;
      trail.OnLevelComplete(1);
      trail.OnEventButtonPressed();
      player.Wait(1);
      CompanyDevices::MakeTestDevice();
      DateTimeCheat::AddDays(1,
                             false);  // it breaks before his eyes
      player.Do("until \"WAGON BROKE!\"");
    },
});

// The live events of the forest game. The word hunt adds its rows from its own folder.

#include "debug/events/frame/EventRows.h"
#include "debug/events/points/PointEventRows.h"
#include "debug/panel/DebugPage.h"
#include "games/forest/events/island/IslandParadiseEventHandler.h"

namespace {

// Lists the rows of the island event, which the page adds after the general event rows and the
// madness rows. A step button reads the handler's present value when pressed and hands back the
// sum, so the rows keep no state of their own. Sort numbers run on from 1 to 13, so a step added
// to a loop collides with the fixed number that follows it.
void ListIslandRows(DebugRows& rows) {
  const std::string member = "IslandParadiseSymbols";
  rows.In("Island Paradise Symbols");
  rows.Shows(member + "RewardsCollected", "Rewards Collected", 1,
             &IslandParadiseEventHandler::ProgressLevel);
  for (int sort = 2; const int step : {1, 10, -1, -10})
    rows.Button(member + "RewardsCollect" + StepName(step), StepLabel(step), sort++,
                [step](IslandParadiseEventHandler& event) {
                  // Takes the new level, not the step: at level 3 the +10 button passes 13.
                  event.HackProgressLevel(event.ProgressLevel() + step);
                });
  rows.Shows(member + "PtsCollected", "Points Collected", 6,
             &IslandParadiseEventHandler::PointsCollected);
  for (int sort = 7; const int step : {1, 10, 100, -1, -10, -100})
    rows.Button(member + "PtsCollect" + StepName(step), StepLabel(step), sort++,
                [step](IslandParadiseEventHandler& event) {
                  event.HackPointsCollected(event.PointsCollected() + step);
                });
  rows.Button("Reset" + member, "Reset Event Progress", 13,
              &IslandParadiseEventHandler::ResetEventProgress);
}

class DebugOptions_GameEvents_GVQ : public BrannochDebugOptionsParent<DebugOptions_GameEvents_GVQ> {
  void List(DebugRows& rows) override {
    ListEventRows(rows);
    ListMadnessRows(rows);
    ListIslandRows(rows);
  }
};

const DebugPage::Entry<DebugOptions_GameEvents_GVQ> page(Games{GameId::Groveline});

}  // namespace

/*
 * Registers two event prizes for a shared test, each with a function that brings its event to the
 * point of winning.
 */
#include "games/forest/events/master/ForestMasterEventHandler.h"
#include "tests/program/WonEvent.h"

static const WonEvent forestMasterWon({
    "games/forest",
    GameId::Groveline,
    "ForestMaster",
    [](WGEventHandler& event) {
      auto& progress = As<ForestMasterEventHandler>(event).progressData;
      progress.unpaidForest = 3;
      // The field was set directly, so it has to be stored here as well.
      progress.SaveToJSON();
    },
    WonEvent::Comes::kByNotice,
});

static const WonEvent islandParadiseSymbolWon(
    {"games/forest", GameId::Groveline, "IslandParadiseSymbol",
     [](WGEventHandler& event) { event.SetPointsCollected(20); }, WonEvent::Comes::kByNotice});

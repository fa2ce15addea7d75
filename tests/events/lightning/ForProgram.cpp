/*
 * Raises the stored progress of each lightning event to the points it requires and saves it, so
 * that the prize is due without a level being played. The two progress records differ in their
 * field and in their save method.
 */
#include "events/lightning/LightningLevelsEventHandler.h"
#include "events/lightning/LightningWordsHandler.h"
#include "tests/program/WonEvent.h"

static const WonEvent lightningLevelsWon({
    "events/lightning",
    GameId::Lexomire,
    "LightningLevels",
    [](WGEventHandler& event) {
      auto& progress = As<LightningLevelsEventHandler>(event).eventProgress;
      progress.CompletedCount = event.PointsRequired();
      progress.SaveToJSON();
    },
});

static const WonEvent lightningWordsWon({
    "events/lightning",
    GameId::Lexomire,
    "LightningWords",
    [](WGEventHandler& event) {
      auto& progress = As<LightningWordsHandler>(event).eventProgress;
      progress.completedWords = event.PointsRequired();
      progress.Save();
    },
});

/*
 * Sets up Probe under six event types whose entries differ in their trimmings: Red and Green have
 * news, Leaderboard has a refresh time for apples, and Elsewhere belongs to Pocketril alone while
 * the others are for all games.
 */
#include "events/frame/LiveEvent.h"
#include "tests/events/frame/Probe.h"

static const LiveEvent<Probe> probes[] = {
    {kAllGames,
     {.type = "Red",
      .trackingName = "Red Event",
      .news = {"Red", {"red", "Red is on!"}},
      .panelButton = "events/frame/panelButtonReward",
      .panelProgress = "events/frame/panelProgress"}},
    {kAllGames,
     {.type = "Green",
      .news = {"Green", {"green", "Green is on!"}},
      .panelButton = "events/frame/panelButton"}},
    {kAllGames, {.type = "Blue", .panelButton = "events/frame/panelButton"}},
    {kAllGames, {.type = "WordHunt"}},
    {kAllGames, {.type = "Leaderboard", .appleRefreshSeconds = 30}},
    {Games{GameId::Pocketril}, {.type = "Elsewhere"}},
};

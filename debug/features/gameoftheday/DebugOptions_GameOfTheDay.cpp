// All that decides whether the game of the day is offered.

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/PrettyPrint.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "engine/data/Clock.h"

namespace {

// Looks up the player at each call, so the rows follow the current one. There must be a player
// with properties by the time a row is read.
PlayerProperties& Properties() {
  return *App::Player()->properties;
}

// Expects UTC, which is how the times on this page are stored. Passing a local time would shift it
// twice.
std::string Local(DateTime utc) {
  return Clock::ToLocal(utc).Format("MM/dd/yyyy HH:mm:ss");
}

void SimulateAdClick() {
  // The time has to be set before Save, or the old one would be written. It is taken in UTC
  // because the "Last ad clicked" row converts it to local time.
  Properties().AdsLastClickedTime = DateTimeCheat::UtcNow();
  Properties().Save(true);
  DebugMessageDisplay::DisplayMessage(
      Format("Simulated ad click at {0}", Local(DateTimeCheat::UtcNow())), 3);
}

// Copies the player's map into a JSON object, one key for each game with its state as the value.
// Without promoted games the object stays empty.
std::string PromotedGames() {
  Json games = Json::EmptyObject();
  for (const auto& [game, state] : App::Player()->PromotedGames) games.Set(game, state);
  return PrettyPrint::printJSON(games);
}

class DebugOptions_GameOfTheDay : public BrannochDebugOptionsParent<DebugOptions_GameOfTheDay> {
  void List(DebugRows& rows) override {
    rows.Back("Game Of The Day");

    rows.In("Controls");
    // Makes no request itself: it only announces that the row named "LastResponse" has changed.
    // The string must match that row's name below.
    rows.Button("Refresh", "Refresh", -1, [] { NotifyPropertyChanged("LastResponse"); });
    rows.Button("SimulateAdClick", "Simulate ad click", 0, SimulateAdClick);

    rows.In("Parameters");
    rows.Shows("LastAdClicked", "Last ad clicked", 0,
               [] { return Local(Properties().AdsLastClickedTime); });
    rows.Shows("GOTDLastShown", "Last GOTD shown", 0,
               [] { return Local(Properties().GOTDLastShownTime); });
    rows.Shows("DontShowUntil", "Don't show GOTD until", 1,
               [] { return Local(Properties().GOTDDontShowUntil); });
    rows.Shows("GOTDDaysSeenWoInstallation", "Days Seen Without Installation", 2,
               [] { return Properties().GOTDDaysSeenWoInstallation; });

    rows.In("Last Response");
    // The function is passed, not its result, so the response is fetched when the row is read and
    // not when the list is built.
    rows.Shows("LastResponse", "", 3, InstalledAppsPlugin::LastResponse);

    rows.In("Promoted Games");
    rows.Shows("PromotedGames", "", 3, PromotedGames);
  }
};

const DebugPage::Entry<DebugOptions_GameOfTheDay> page(kAllGames);

}  // namespace

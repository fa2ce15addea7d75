/*
 * Connects the scene's plain buttons to what they open. At start the base class hooks its own
 * virtual OnClickAction to the Button on the same object, so a derived class supplies just the
 * action. Page changes and leaving go to the LeaguesUIManager; windows go through ShowInClubs into
 * the scene's popup queue.
 */
#include "social/clubscreens/scene/LeaguesUI_OnClickButton.h"

#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/myclub/LeaguesUI_OptionsWindow.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/clubscreens/scene/LeaguesWindowManager.h"
#include "social/clubscreens/scene/SmallWindows.h"
#include "social/clubscreens/seasons/LeaguesRewards_Window.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUI_OnClickButton, Component) {}
DESCRIBE(LeaguesUI_ShowHasClubButton, LeaguesUI_OnClickButton) {}
DESCRIBE(LeaguesUI_ShowNoClubButton, LeaguesUI_OnClickButton) {}
DESCRIBE(LeaguesUI_ShowTierStandingsButton, LeaguesUI_OnClickButton) {}
DESCRIBE(LeaguesUI_ShowTierRewardsButton, LeaguesUI_OnClickButton) {}
DESCRIBE(LeaguesUI_ShowLeaguesHelpButton, LeaguesUI_OnClickButton) {
  FIELDS(showLeaguesHelp);
}
DESCRIBE(LeaguesUI_UnloadSceneButton, LeaguesUI_OnClickButton) {}

void LeaguesUI_OnClickButton::OnStart() {
  auto* const button = Get<Button>();
  if (!button) return Log::Error("No Button Component Found On: ", name());
  // The one connection serves the derived classes too, as the call is virtual; a class that
  // overrides OnStart must still call this one.
  button->clicked.Add(this, &LeaguesUI_OnClickButton::OnClickAction);
}

void LeaguesUI_OnClickButton::OnClickAction() {
  Log::Error("No Override");
}

void LeaguesUI_ShowHasClubButton::OnClickAction() {
  LeaguesUIManager::Instance()->ShowHasGuildContainer();
}

void LeaguesUI_ShowNoClubButton::OnClickAction() {
  LeaguesUIManager::Instance()->ShowNoGuildContainer();
}

void LeaguesUI_ShowTierStandingsButton::OnClickAction() {
  LeaguesUIManager::Instance()->ShowTierStandingsContainer();
}

void LeaguesUI_ShowTierRewardsButton::OnClickAction() {
  ShowInClubs<LeaguesRewards_Window>();
}

void LeaguesUI_ShowLeaguesHelpButton::OnClickAction() {
  // Without a club there are no options to open, so the help comes even where showLeaguesHelp is
  // false.
  if (showLeaguesHelp || !Clubs()->MyGuild()) {
    ShowInClubs<LeaguesHelp_Window>();
  } else {
    ShowInClubs<LeaguesUI_OptionsWindow>();
  }
}

void LeaguesUI_UnloadSceneButton::OnClickAction() {
  LeaguesUIManager::LeaveLeaguesScene();
}

}  // namespace KVQ::Social::Leagues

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

using Base = LeaguesUI_OnClickButton;

static const auto described = Describe<Base, Component>("LeaguesUI_OnClickButton");
static const auto hasClub =
    Describe<LeaguesUI_ShowHasClubButton, Base>("LeaguesUI_ShowHasClubButton");
static const auto noClub = Describe<LeaguesUI_ShowNoClubButton, Base>("LeaguesUI_ShowNoClubButton");
static const auto standings =
    Describe<LeaguesUI_ShowTierStandingsButton, Base>("LeaguesUI_ShowTierStandingsButton");
static const auto rewards =
    Describe<LeaguesUI_ShowTierRewardsButton, Base>("LeaguesUI_ShowTierRewardsButton");
static const auto help =
    Describe<LeaguesUI_ShowLeaguesHelpButton, Base>("LeaguesUI_ShowLeaguesHelpButton")
        .Field("showLeaguesHelp", &LeaguesUI_ShowLeaguesHelpButton::showLeaguesHelp);
static const auto unload =
    Describe<LeaguesUI_UnloadSceneButton, Base>("LeaguesUI_UnloadSceneButton");

void Base::OnStart() {
  auto* const button = Get<Button>();
  if (!button) return Log::Error("No Button Component Found On: ", name());
  button->clicked.Add(this, &Base::OnClickAction);
}

void Base::OnClickAction() {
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

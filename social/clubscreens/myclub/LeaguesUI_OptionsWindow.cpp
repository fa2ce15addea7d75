#include "social/clubscreens/myclub/LeaguesUI_OptionsWindow.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/form/ClubEdit_Window.h"
#include "social/clubscreens/giving/ClubLevelContribution_Window.h"
#include "social/clubscreens/scene/LeaguesWindowManager.h"
#include "social/clubscreens/scene/SmallWindows.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Social::Leagues {

using This = LeaguesUI_OptionsWindow;

static const auto described = Describe<This, Component>("LeaguesUI_OptionsWindow")
                                  .Required("leagueInfoButton", &This::leagueInfoButton)
                                  .Required("contributeButton", &This::contributeButton)
                                  .Required("leaveClubButton", &This::leaveClubButton)
                                  .Required("editClubButton", &This::editClubButton);

void This::OnEnabled() {
  SetShown(editClubButton, Clubs()->IsMaster());
}

void This::OnStart() {
  CloseAnd(*leagueInfoButton, [] { ShowInClubs<LeaguesHelp_Window>(); });
  CloseAnd(*contributeButton, [] { ShowInClubs<ClubLevelContribution_Window>(); });
  CloseAnd(*leaveClubButton, [] { LeaguesManager::Instance()->OnLeaveGuildClicked(-1, false); });
  editClubButton->clicked.Add(this, &This::OnEditClicked);
}

void This::CloseAnd(Button& button, void (*then)()) {
  button.clicked.Add(this, [this, then] {
    KVQWindow::CloseWindow(object());
    then();
  });
}

void This::OnEditClicked() {
  if (!Clubs()->IsMaster()) return SetShown(editClubButton, false);
  KVQWindow::CloseWindow(object());
  ShowInClubs<ClubEdit_Window>();
}

}  // namespace KVQ::Social::Leagues

/*
 * The menu of things to do about the club. A choice closes this window first and then opens what
 * it leads to. Editing is left to the club's leader, which is checked when the menu appears and
 * again on the click.
 */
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

DESCRIBE(LeaguesUI_OptionsWindow, Component) {
  REQUIRED(leagueInfoButton, contributeButton, leaveClubButton, editClubButton);
}

void LeaguesUI_OptionsWindow::OnEnabled() {
  SetShown(editClubButton, Clubs()->IsMaster());
}

void LeaguesUI_OptionsWindow::OnStart() {
  CloseAnd(*leagueInfoButton, [] { ShowInClubs<LeaguesHelp_Window>(); });
  CloseAnd(*contributeButton, [] { ShowInClubs<ClubLevelContribution_Window>(); });
  CloseAnd(*leaveClubButton, [] { LeaguesManager::Instance()->OnLeaveGuildClicked(-1, false); });
  editClubButton->clicked.Add(this, &LeaguesUI_OptionsWindow::OnEditClicked);
}

// The action is a plain function pointer, so a lambda passed here can't capture anything. That
// keeps it independent of this window, which is already closing when it runs.
void LeaguesUI_OptionsWindow::CloseAnd(Button& button, void (*then)()) {
  button.clicked.Add(this, [this, then] {
    KVQWindow::CloseWindow(object());
    then();
  });
}

void LeaguesUI_OptionsWindow::OnEditClicked() {
  // The leadership may have changed while the menu was open. Then the button goes and the window
  // stays.
  if (!Clubs()->IsMaster()) return SetShown(editClubButton, false);
  KVQWindow::CloseWindow(object());
  ShowInClubs<ClubEdit_Window>();
}

}  // namespace KVQ::Social::Leagues

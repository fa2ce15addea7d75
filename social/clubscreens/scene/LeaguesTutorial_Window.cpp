/*
 * Leads through the pages of the tour, each with one control of the club scene highlighted.
 * AdvancePage puts the last control back, lifts the next and lays the blocker button over it; a
 * tap there goes on. lifted_ tells whether a control is out of its place, so PutBack can be called
 * from each way out.
 */
#include "social/clubscreens/scene/LeaguesTutorial_Window.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/backdrop/PanelryMonolithTutorialHighlights.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesTutorial_Window, Component) {
  REQUIRED(pages, blockerButton, hand, bgButton);
  FUNCTIONS(AdvancePage, Skip, Close);
}

void LeaguesTutorial_Window::OnStart() {
  LeaguesUIManager::Instance() ? AdvancePage() : Close();
}

void LeaguesTutorial_Window::AdvancePage() {
  const int count = static_cast<int>(pages.size());
  // With 3 pages the index runs from -1 to 2; the fourth call makes it 3 and closes, and later
  // calls end here.
  if (currPageIndex >= count) return;
  PutBack();
  if (currPageIndex != -1) pages[currPageIndex]->SetActive(false);
  if (++currPageIndex == count) return Close();

  SceneObject* const page = pages[currPageIndex];
  page->SetActive(true);
  SceneObject* const control =
      LeaguesUIManager::Instance()->GetMyClubTutorialHighlights()->HighlightByIndex(currPageIndex,
                                                                                    page);
  if (!control) return Close();
  lifted_ = true;
  // Behind its siblings, so that the blocker, which Cover gives the same parent, can lie over it.
  control->MoveToBack();
  Cover(control);
  hand->SetActive(currPageIndex > 0);  // the race is to be looked at

  // On these pages the control is a tab, which the tap has to switch on. The background button is
  // off meanwhile.
  const bool onATab = currPageIndex == 2 || currPageIndex == 4 || currPageIndex == 5;
  const Ref<Toggle> tab = onATab ? control->Get<Toggle>() : nullptr;
  bgButton->SetInteractable(!onATab);
  blockerButton->clicked.Set(this, [this, tab] {
    PlaySound("ButtonForward");
    PutBack();  // among its siblings again, whose order it is about to change
    if (tab) tab->SetOn(true);
    AdvancePage();
  });
}

void LeaguesTutorial_Window::Cover(SceneObject* control) {
  SceneObject* const blocker = blockerButton->object();
  // The parent comes first, as the anchors, position and size copied below are relative to it.
  blocker->SetParent(control->parent(), false);
  blocker->SetAnchors(control->anchorMin(), control->anchorMax());
  blocker->SetPivot(control->pivot());
  blocker->SetAnchored(control->anchored());
  blocker->SetSizeDelta(control->sizeDelta());
}

void LeaguesTutorial_Window::PutBack() {
  if (const LeaguesUIManager* const scene = LeaguesUIManager::Instance();
      scene && std::exchange(lifted_, false))
    scene->GetMyClubTutorialHighlights()->UnhighlightCurrent();
}

void LeaguesTutorial_Window::Skip() {
  PutBack();
  Close();
}

void LeaguesTutorial_Window::Close() {
  KVQWindow::CloseWindow(object());
}

}  // namespace KVQ::Social::Leagues

/*
 * Leads a player without a club onwards, then closes itself. With a connection, the join button
 * notes the access point for tracking and asks for the loading popup as the next window; without
 * one, it asks for the offline message instead. The info button shows the help and hands it a way
 * back to this window.
 */
#include "social/clubscreens/entry/WGLeaguesBenefitsWindow.h"

#include "app/SceneType.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "social/clubscreens/entry/WGLeaguesLoadingPopup.h"
#include "social/clubscreens/scene/SmallWindows.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Social::Leagues {

DESCRIBE(WGLeaguesBenefitsWindow, Component) {
  REQUIRED(joinClubButton, showInfoButton, closeButton);
  FIELDS(benifitText);
}

void WGLeaguesBenefitsWindow::OnCreated() {
  joinClubButton->OnConnectionClick.Add(this, &WGLeaguesBenefitsWindow::OnConnectionClick);
  showInfoButton->clicked.Add(this, &WGLeaguesBenefitsWindow::onClick_ShowInfo);
  closeButton->clicked.Add(this, &WGLeaguesBenefitsWindow::Close);
  if (benifitText) benifitText->SetText(MetaGame().LeaguesBenefitsDescription());
}

void WGLeaguesBenefitsWindow::OnConnectionClick(bool connected) {
  if (connected) {
    WGLeaguesLoadingPopup::NoteAccessPoint(SceneDictator::IsInGameScene());
    // If the clubs' scene is open already, there is nothing to load, and closing this window is
    // all that is left to do.
    if (!OverlayScene::IsOpen(SceneType::Leagues)) MetaGame().ShowNext<WGLeaguesLoadingPopup>();
  } else {
    WGMessagePopup::TellOfflineNext();
  }
  Close();
}

void WGLeaguesBenefitsWindow::onClick_ShowInfo() {
  Visit{.showNext = true, .back = WayBack(this)}.Show<LeaguesHelp_Window>();
  Close();
}

void WGLeaguesBenefitsWindow::Close() {
  KVQWindow::CloseWindow(object());
}

}  // namespace KVQ::Social::Leagues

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

using This = WGLeaguesBenefitsWindow;

static const auto described = Describe<This, Component>("WGLeaguesBenefitsWindow")
                                  .Required("joinClubButton", &This::joinClubButton)
                                  .Required("showInfoButton", &This::showInfoButton)
                                  .Required("closeButton", &This::closeButton)
                                  .Field("benifitText", &This::benifitText);

void This::OnCreated() {
  joinClubButton->OnConnectionClick.Add(this, &This::OnConnectionClick);
  showInfoButton->clicked.Add(this, &This::onClick_ShowInfo);
  closeButton->clicked.Add(this, &This::Close);
  if (benifitText) benifitText->SetText(MetaGame().LeaguesBenefitsDescription());
}

void This::OnConnectionClick(bool connected) {
  if (connected) {
    WGLeaguesLoadingPopup::NoteAccessPoint(SceneDictator::IsInGameScene());
    if (!OverlayScene::IsOpen(SceneType::Leagues))
      MetaGame().ShowPanelryMonolith<WGLeaguesLoadingPopup>(false);
  } else if (auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>(false)) {
    message->SetupInternetRequired();
  }
  Close();
}

void This::onClick_ShowInfo() {
  if (const auto* const help = MetaGame().ShowPanelryMonolith<LeaguesHelp_Window>(true))
    help->Get<KVQWindow>()->Action_OnClose = WayBack(this);
  Close();
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}

}  // namespace KVQ::Social::Leagues

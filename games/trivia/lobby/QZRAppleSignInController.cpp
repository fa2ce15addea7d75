#include "games/trivia/lobby/QZRAppleSignInController.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "net/JsonApiRequester.h"
#include "net/PanelryNetworkedButton.h"
#include "net/ServerHandler.h"
#include "social/account/RestoreProgressManager.h"
#include "social/account/SignInWithApplePlugin.h"
#include "ui/menus/settings/SettingsHooks.h"
#include "ui/menus/settings/WGSettingsMiniPopup.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

using This = QZRAppleSignInController;
using Apple = SignInWithApplePlugin;
static const auto described = Describe<This, Component>("QZRAppleSignInController")
                                  .Required("appleSignInButton", &This::appleSignInButton);

void This::OnCreated() {
  appleSignInButton->OnConnectionClick.Set(this, &This::OnClickAppleSignin);
  RestoreProgressManager::OnServerError.Add(this, &This::ShowInternetError);
  RestoreProgressManager::OnImportResponded.Add(this, &This::OnImportResponded);
  appleSignInButton->object()->SetActive(Apple::IsSupported() && !SettingsHooks::Get().loggedIn());
  if (Apple::IsLoggedIn()) SetButtonSignedIn();
}

void This::OnEnabled() {
  if (App::ApiRequester()->Reachable()) ServerHandler::Instance()->RequestDataFlush();
}

void This::SetButtonSignedIn() {
  appleSignInButton->SetInteractable(false);
}

void This::OnClickAppleSignin(bool connected) {
  if (!connected) return ShowInternetError(false);
  Apple::OnSignInComplete().AddOnce(this, &This::OnAppleSignin);
  Apple::Instance()->LogIn();
}

void This::OnAppleSignin(bool success) {
  Apple::OnSignInComplete().Remove(this);
  const std::string& id = App::Player()->properties->appleUserId;
  if (success && !id.empty()) {
    RestoreProgressManager::Instance()->OnAppleLogin(id);
    SetButtonSignedIn();
  }
  if (auto* const settings = Get<WGSettingsMiniPopup>()) settings->SetFacebookButtons();
}

// The player has to say which progress goes on.
void This::OnImportResponded(ServerResponse response) {
  if (response == ServerResponse::PreviousProgression)
    Doors::Leave(this, "WGRestoreProgressionPopup", Visit::Settings);
}

void This::ShowInternetError(bool) {
  if (auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>(true))
    message->SetupInternetRequired({[back = WayBack(this)] {
      back();
      return true;
    }});
  Close();
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}

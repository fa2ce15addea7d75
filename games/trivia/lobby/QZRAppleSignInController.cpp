/*
 * Connects the Apple sign-in button to the plugin and passes a successful login on to the progress
 * restore. A tap starts the login, its result hands over the Apple id, and the server's answer may
 * then lead to a choice between two saves. Network trouble at the tap or during the restore ends
 * in the same offline message.
 */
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

DESCRIBE(QZRAppleSignInController, Popup) {
  REQUIRED(appleSignInButton);
}

void QZRAppleSignInController::OnCreated() {
  appleSignInButton->OnConnectionClick.Set(this, &QZRAppleSignInController::OnClickAppleSignin);
  RestoreProgressManager::OnServerError.Add(this, &QZRAppleSignInController::ShowInternetError);
  RestoreProgressManager::OnImportResponded.Add(this, &QZRAppleSignInController::OnImportResponded);
  // Hidden where the platform has no Apple sign-in, and also once the player is logged in.
  appleSignInButton->object()->SetActive(SignInWithApplePlugin::IsSupported() &&
                                         !SettingsHooks::Get().loggedIn());
  if (RestoreProgressManager::Instance()->IsLoggedIn()) SetButtonSignedIn();  // by e-mail, too
}

void QZRAppleSignInController::OnEnabled() {
  if (App::ApiRequester()->Reachable()) ServerHandler::Instance()->RequestDataFlush();
}

void QZRAppleSignInController::SetButtonSignedIn() {
  appleSignInButton->SetInteractable(false);
}

void QZRAppleSignInController::OnClickAppleSignin(bool connected) {
  if (!connected) return ShowInternetError(false);
  // Subscribed before the login starts, so that its result cannot be missed.
  SignInWithApplePlugin::OnSignInComplete().AddOnce(this, &QZRAppleSignInController::OnAppleSignin);
  SignInWithApplePlugin::Instance()->LogIn();
}

void QZRAppleSignInController::OnAppleSignin(bool success) {
  SignInWithApplePlugin::OnSignInComplete().Remove(this);
  const std::string& id = App::Player()->properties->appleUserId;
  // Success alone is not enough: without an Apple id there is nothing to restore by, and the
  // button stays usable.
  if (success && !id.empty()) {
    RestoreProgressManager::Instance()->OnAppleLogin(id);
    SetButtonSignedIn();
  }
  // Runs after a failure too, and the settings popup may be absent from this object.
  if (auto* const settings = Get<WGSettingsMiniPopup>()) settings->SetFacebookButtons();
}

// The player has to say which progress goes on.
void QZRAppleSignInController::OnImportResponded(ServerResponse response) {
  if (response == ServerResponse::PreviousProgression)
    Doors::Leave(this, "WGRestoreProgressionPopup", Visit::Settings);
}

// The flag is ignored. The way back is taken before the popup closes.
void QZRAppleSignInController::ShowInternetError(bool) {
  WGMessagePopup::TellOfflineNext(WayBack(this));
  Close();
}

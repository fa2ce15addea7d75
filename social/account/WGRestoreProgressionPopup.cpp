#include "social/account/WGRestoreProgressionPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "net/JsonApiRequester.h"
#include "net/PanelryNetworkedButton.h"
#include "net/ServerHandler.h"
#include "platform/DeviceIdPlugin.h"
#include "social/account/RestoreProgressManager.h"
#include "social/account/SignInWithApplePlugin.h"
#include "social/account/WGEmailLoginPopup.h"
#include "social/account/WGPreviousProgressionPopup.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

using This = WGRestoreProgressionPopup;
static const auto described = Describe<This, Component>("WGRestoreProgressionPopup")
                                  .Required("progressionPopup", &This::progressionPopup)
                                  .Required("emailLoginPopup", &This::emailLoginPopup)
                                  .Required("initLoginGroup", &This::initLoginGroup)
                                  .Required("appleSignInButton", &This::appleSignInButton)
                                  .Required("emailLogInButton", &This::emailLogInButton)
                                  .Required("versionText", &This::versionText)
                                  .Required("supportIDText", &This::supportIDText)
                                  .Required("loggedGroup", &This::loggedGroup)
                                  .Required("logoutButton", &This::logoutButton)
                                  .Required("continueButton", &This::continueButton)
                                  .Required("loggedText", &This::loggedText)
                                  .Required("l_versionText", &This::l_versionText)
                                  .Required("l_supportIDText", &This::l_supportIDText)
                                  .Required("confirmLogoutGroup", &This::confirmLogoutGroup)
                                  .Required("confirmLogoutButton", &This::confirmLogoutButton)
                                  .Required("cancelLogoutButton", &This::cancelLogoutButton)
                                  .Required("loadingGroup", &This::loadingGroup)
                                  .Required("titleLoading", &This::titleLoading)
                                  .Required("textLoading", &This::textLoading)
                                  .Required("reminderGroup", &This::reminderGroup)
                                  .Required("signInButton", &This::signInButton);

using Manager = RestoreProgressManager;

// ---- opening ----

void WGRestoreProgressionPopup::OnCreated() {
  const auto enter = [this](State state) { return [this, state] { SetState(state); }; };
  appleSignInButton->OnConnectionClick.Add(this, &This::OnClick_Apple);
  emailLogInButton->OnConnectionClick.Add(this, &This::OnClick_Email);
  logoutButton->clicked.Add(this, enter(State::ConfirmLogout));
  continueButton->clicked.Add(this, &This::Close);
  confirmLogoutButton->clicked.Add(this, &This::Logout);
  cancelLogoutButton->clicked.Add(this, enter(State::Login));
  signInButton->clicked.Add(this, enter(State::InitLogin));
  progressionPopup->OnClickButton.Add(this, [this](WGPreviousProgressionPopup::Result result) {
    using enum WGPreviousProgressionPopup::Result;
    if (result == CancelButton) return Logout();
    ShowLoading();
    Manager::Instance()->ConfirmImport(result == OkButton);
  });
  emailLoginPopup->OnLoginAction.Add(
      this, [this](bool waitRequest) { waitRequest ? ShowLoading() : SetState(State::InitLogin); });
  Manager::OnServerError.Add(this, &This::OnServerError);
  Manager::OnImportResponded.Add(this, &This::OnImportResponded);
  appleSignInButton->object()->SetActive(SignInWithApplePlugin::IsOffered());
}

void WGRestoreProgressionPopup::OnEnabled() {
  for (Label* const text : {versionText.get(), l_versionText.get()})
    text->SetText(DeviceIdPlugin::GetClientVersion());
  for (Label* const text : {supportIDText.get(), l_supportIDText.get()})
    text->SetText(App::Player()->support);
  if (App::ApiRequester()->Reachable()) ServerHandler::Instance()->RequestDataFlush();

  const Manager* const restore = Manager::Instance();
  if (restore && restore->previousProgression && Manager::HasPreviousProgression())
    SetState(State::PreviousProgression);
  else if (showReminder)
    SetState(State::Reminder);
  else
    SetState(restore && restore->IsLoggedIn() ? State::Login : State::InitLogin);
}

void WGRestoreProgressionPopup::Close() {
  KVQWindow::CloseWindow(object());
}

// ---- views ----

void WGRestoreProgressionPopup::ShowOnly(SceneObject* view) {
  for (SceneObject* const other :
       {loadingGroup.get(), initLoginGroup.get(), loggedGroup.get(), confirmLogoutGroup.get(),
        emailLoginPopup->object(), progressionPopup->object(), reminderGroup.get()})
    other->SetActive(other == view);
}

void WGRestoreProgressionPopup::SetState(State state) {
  currentState_ = state;
  switch (state) {
    case State::InitLogin:
      return ShowOnly(initLoginGroup);
    case State::EmailLogin:
      ShowOnly(emailLoginPopup->object());
      return emailLoginPopup->UpdateUI(WGEmailLoginPopup::State::Login);
    case State::ConfirmEmail:
      ShowOnly(emailLoginPopup->object());
      return emailLoginPopup->UpdateUI(WGEmailLoginPopup::State::ConfirmEmail);
    case State::PreviousProgression:
      ShowOnly(progressionPopup->object());
      return progressionPopup->LoadProgression(
          Manager::Instance()->previousProgression.value_or(Progression()));
    case State::Login: {
      ShowOnly(loggedGroup);
      const bool apple = Manager::Instance()->loginMethod == LoginMethod::APPLE;
      return loggedText->SetText(
          Format(Localization::Localize(
                     "logged_text",
                     "Thank you for Signing in with your {0} Account! Your progress will be "
                     "saved automatically!"),
                 apple ? "Apple" : "Email"));
    }
    case State::ConfirmLogout:
      return ShowOnly(confirmLogoutGroup);
    case State::Reminder:
      showReminder = false;
      return ShowOnly(reminderGroup);
  }
}

void WGRestoreProgressionPopup::ShowLoading() {
  ShowOnly(loadingGroup);
  switch (currentState_) {
    case State::ConfirmEmail:
    case State::PreviousProgression:
      titleLoading->SetText(Localization::Localize("updating_progress_upper", "UPDATING PROGRESS"));
      return textLoading->SetText(Localization::Localize(
          "updating_loading_text",
          "Please wait while we update your progress. It may take a while."));
    case State::ConfirmLogout:
      titleLoading->SetText(Localization::Localize("logout_upper", "LOGOUT"));
      return textLoading->SetText(Localization::Localize(
          "logout_loading_text",
          "Please wait while we update your saved progress. It may take a while."));
    default:
      titleLoading->SetText(Localization::Localize("checking_progress_upper", "CHECKING PROGRESS"));
      return textLoading->SetText(Localization::Localize(
          "loading_text", "Please wait while we check your saved progress. It may take a while."));
  }
}

// ---- what the player wants ----

void WGRestoreProgressionPopup::OnClick_Email(bool connected) {
  connected ? SetState(State::EmailLogin) : OnServerError(true);
}

void WGRestoreProgressionPopup::OnClick_Apple(bool connected) {
  if (!connected) return OnServerError(true);
  SignInWithApplePlugin::OnSignInComplete().AddOnce(this, &This::OnAppleSignedIn);
  SignInWithApplePlugin::Instance()->LogIn();
}

void WGRestoreProgressionPopup::OnAppleSignedIn(bool success) {
  SignInWithApplePlugin::OnSignInComplete().Remove(this);
  const std::string& id = App::Player()->properties->appleUserId;
  if (!success || id.empty()) return SetState(State::InitLogin);
  ShowLoading();
  Manager::Instance()->OnAppleLogin(id);
}

void WGRestoreProgressionPopup::Logout() {
  ShowLoading();
  Manager::Instance()->LogoutRequest();
}

// ---- what the server answers ----

void WGRestoreProgressionPopup::OnImportResponded(ServerResponse response) {
  switch (response) {
    case ServerResponse::WaitingVerification:
      return SetState(State::ConfirmEmail);
    case ServerResponse::LoginComplete:
    case ServerResponse::ImportSuccess:
      return SetState(State::Login);
    case ServerResponse::LogoutComplete:
      return SetState(State::InitLogin);
    case ServerResponse::PreviousProgression:
      return SetState(State::PreviousProgression);
  }
}

void WGRestoreProgressionPopup::OnServerError(bool isWebException) {
  const bool retries =
      currentState_ == State::ConfirmEmail || currentState_ == State::PreviousProgression;
  if (retries && !isWebException) {
    SetState(currentState_);
    if (currentState_ == State::ConfirmEmail) emailLoginPopup->ShowAlertMessage(true);
    return;
  }
  const Visit away{.showNext = true, .back = WayBack(this)};
  if (auto* const message = away.Show<WGMessagePopup>()) message->SetupInternetRequired();
  Close();
}

/*
 * Leads the player through signing in and out, one view at a time. SetState records the view and
 * draws it, while ShowLoading covers it without changing currentState_, so that the record still
 * tells which step a request came from. Requests go to RestoreProgressManager, and its answers
 * come back through OnImportResponded or OnServerError, which pick the next view. OnEnabled
 * chooses the first view each time the window appears, and closing it on an open choice declines
 * that choice.
 */
#include "social/account/WGRestoreProgressionPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Extensions.h"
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
#include "ui/popups/OfflineWords.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGRestoreProgressionPopup, Component) {
  REQUIRED(progressionPopup, emailLoginPopup, initLoginGroup, appleSignInButton, emailLogInButton,
           versionText, supportIDText, loggedGroup, logoutButton, continueButton, loggedText,
           l_versionText, l_supportIDText, confirmLogoutGroup, confirmLogoutButton,
           cancelLogoutButton, confirmLogoutText, loadingGroup, titleLoading, textLoading,
           reminderGroup, signInButton, reminderText);
}

// ---- opening ----

void WGRestoreProgressionPopup::OnCreated() {
  // Makes a click handler that does no more than change to the given view.
  const auto enter = [this](State state) { return [this, state] { SetState(state); }; };
  appleSignInButton->OnConnectionClick.Add(this, &WGRestoreProgressionPopup::OnClick_Apple);
  emailLogInButton->OnConnectionClick.Add(this, &WGRestoreProgressionPopup::OnClick_Email);
  logoutButton->clicked.Add(this, enter(State::ConfirmLogout));
  continueButton->clicked.Add(this, &WGRestoreProgressionPopup::Close);
  confirmLogoutButton->clicked.Add(this, &WGRestoreProgressionPopup::Logout);
  cancelLogoutButton->clicked.Add(this, enter(State::Login));
  signInButton->clicked.Add(this, enter(State::InitLogin));
  // OkButton takes over the found game with ConfirmImport(true), NoButton keeps the own one with
  // ConfirmImport(false), and CancelButton leaves the choice open by declining it. The loading
  // view goes up before the manager is called, so that an answer that came at once would replace
  // it and not be covered by it.
  progressionPopup->OnClickButton.Add(this, [this](WGPreviousProgressionPopup::Result result) {
    using enum WGPreviousProgressionPopup::Result;
    ShowLoading();
    RestoreProgressManager* const restore = RestoreProgressManager::Instance();
    result == CancelButton ? restore->DeclineChoice() : restore->ConfirmImport(result == OkButton);
  });
  // True means that a request is under way and its answer will bring the next view; false goes
  // back to the first view.
  emailLoginPopup->OnLoginAction.Add(
      this, [this](bool waitRequest) { waitRequest ? ShowLoading() : SetState(State::InitLogin); });
  RestoreProgressManager::OnServerError.Add(this, &WGRestoreProgressionPopup::OnServerError);
  RestoreProgressManager::OnImportResponded.Add(this,
                                                &WGRestoreProgressionPopup::OnImportResponded);
  appleSignInButton->object()->SetActive(SignInWithApplePlugin::IsOffered());
}

// The order of the tests is the order of urgency: a choice still to be made comes before the
// reminder, and the reminder before the plain signed-in or signed-out view. The manager may be
// null here, and then the Login view is not chosen, because SetState uses the manager there
// without a test.
void WGRestoreProgressionPopup::OnEnabled() {
  for (Label* const text : {versionText.get(), l_versionText.get()})
    text->SetText(DeviceIdPlugin::GetClientVersion());
  for (Label* const text : {supportIDText.get(), l_supportIDText.get()})
    text->SetText(App::Player()->support);
  if (App::ApiRequester()->Reachable()) ServerHandler::Instance()->RequestDataFlush();

  const RestoreProgressManager* const restore = RestoreProgressManager::Instance();
  if (restore && restore->previousProgression && RestoreProgressManager::HasPreviousProgression())
    SetState(State::PreviousProgression);
  else if (showReminder || RestoreProgressManager::IsSignedOut())
    SetState(State::Reminder);
  else
    SetState(restore && restore->IsLoggedIn() ? State::Login : State::InitLogin);
}

// While he is asked, that is an answer, too.
void WGRestoreProgressionPopup::OnDisabled() {
  // Being disabled is not enough: only a window that was really closed counts as an answer. After
  // a click on one of the choices ShowLoading has already hidden the popup, so closing the window
  // while the server works does not decline on top of it.
  if (KVQWindow::WasClosed(this) && progressionPopup && progressionPopup->object()->active())
    RestoreProgressManager::Instance()->DeclineChoice();
}

void WGRestoreProgressionPopup::Close() {
  KVQWindow::CloseWindow(object());
}

// ---- views ----

void WGRestoreProgressionPopup::ShowOnly(SceneObject* view) {
  ::ShowOnly(view, {loadingGroup, initLoginGroup, loggedGroup, confirmLogoutGroup,
                    emailLoginPopup->object(), progressionPopup->object(), reminderGroup});
}

// The only place that changes currentState_. It does so before drawing, and it may be called with
// the state it already has, to bring a view back from under the loading view.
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
    // Without a found game the popup is filled from an empty Progression, so the view can be drawn
    // in either case.
    case State::PreviousProgression:
      ShowOnly(progressionPopup->object());
      return progressionPopup->LoadProgression(
          RestoreProgressManager::Instance()->previousProgression.value_or(
              RestoreProgressManager::Progression()));
    case State::Login: {
      // Set on each entry to this view and read by ConfirmLogout to choose its warning. If it is
      // cleared while a sign-out is under way, OnServerError draws ConfirmLogout again and the
      // other text appears.
      RestoreProgressManager::Instance()->leavesWholeCopy = true;  // until the server objects
      ShowOnly(loggedGroup);
      const bool apple = RestoreProgressManager::Instance()->loginMethod == LoginMethod::APPLE;
      return loggedText->SetText(
          Format(Localization::Localize(
                     "logged_text",
                     "Thank you for Signing in with your {0} Account! Your progress will be "
                     "saved automatically!"),
                 apple ? "Apple" : Localization::Localize("sign_in_by_email", "Email")));
    }
    case State::ConfirmLogout:
      ShowOnly(confirmLogoutGroup);
      return confirmLogoutText->SetText(
          RestoreProgressManager::Instance()->leavesWholeCopy
              ? Localization::Localize("sign_out_text",
                                       "Do you want to sign out? Your game stays with your "
                                       "account, and this device goes on with a copy of it.")
              : Localization::Localize("sign_out_poor_text",
                                       "You have signed out often lately. If you do so now, this "
                                       "device goes on with the balances of a new player. Your "
                                       "account keeps yours."));
    case State::Reminder:
      // Used up by showing it: the next opening goes by the sign-in state alone unless someone
      // sets it again.
      showReminder = false;
      ShowOnly(reminderGroup);
      RestoreProgressManager::SignedOutWasTold();
      return reminderText->SetText(
          RestoreProgressManager::IsSignedOut()
              ? Localization::Localize("signed_out_text",
                                       "You are signed out: what you play here no longer goes to "
                                       "your account. Sign in again, so that it is not lost.")
              : Localization::Localize("sign_in_reminder",
                                       "You have come far! Sign in, so that your progress is never "
                                       "lost."));
  }
}

// Takes its words from the step that is waiting, so call it while currentState_ still names that
// step. Since it leaves the state alone, a failed request can return to where it began.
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
  // Without a connection both sign-in buttons take the way of a web failure: a message, and the
  // window closes.
  connected ? SetState(State::EmailLogin) : OnServerError(true);
}

void WGRestoreProgressionPopup::OnClick_Apple(bool connected) {
  if (!connected) return OnServerError(true);
  // Listening starts before LogIn, so that an answer given at once is not missed.
  SignInWithApplePlugin::OnSignInComplete().AddOnce(this,
                                                    &WGRestoreProgressionPopup::OnAppleSignedIn);
  SignInWithApplePlugin::Instance()->LogIn();
}

void WGRestoreProgressionPopup::OnAppleSignedIn(bool success) {
  SignInWithApplePlugin::OnSignInComplete().Remove(this);
  // The event brings only success or failure; the id is read from the player's properties. A
  // success without an id is treated like a failure and leads back to the first view, because
  // OnAppleLogin needs one.
  const std::string& id = App::Player()->properties->appleUserId;
  if (!success || id.empty()) return SetState(State::InitLogin);
  ShowLoading();
  RestoreProgressManager::Instance()->OnAppleLogin(id);
}

// The state stays ConfirmLogout meanwhile. That gives the loading view its sign-out words and lets
// OnServerError tell a failed sign-out from a failed sign-in.
void WGRestoreProgressionPopup::Logout() {
  ShowLoading();
  RestoreProgressManager::Instance()->LogoutRequest();
}

// ---- what the server answers ----

void WGRestoreProgressionPopup::OnImportResponded(ServerResponse response) {
  switch (response) {
    case ServerResponse::WaitingVerification:
      return SetState(State::ConfirmEmail);
    case ServerResponse::LoginComplete:
    case ServerResponse::ImportSuccess:
      return SetState(State::Login);
    case ServerResponse::LogoutComplete:  // or he has not chosen, and may be signed in before
      return SetState(RestoreProgressManager::Instance()->IsLoggedIn() ? State::Login
                                                                       : State::InitLogin);
    // The view reads previousProgression at once, so the manager has to set it before it raises
    // this answer.
    case ServerResponse::PreviousProgression:
      return SetState(State::PreviousProgression);
  }
}

// There are two ways out. If the server answered and the step can be repeated, the same view comes
// back with an alert. If the web failed, or the step is not one of those, a message follows and
// the window closes.
void WGRestoreProgressionPopup::OnServerError(bool isWebException) {
  // A waiting time makes any step repeatable. A server error in EmailLogin, for example, returns
  // to that view with minutesToWait at 3, but closes the window with it at 0.
  const bool retries = currentState_ == State::ConfirmEmail ||
                       RestoreProgressManager::Instance()->minutesToWait > 0 ||
                       currentState_ == State::PreviousProgression ||
                       currentState_ == State::ConfirmLogout;
  if (retries && !isWebException) {
    // Draws the waiting step again, which the loading view had hidden; the alert comes on after
    // that.
    SetState(currentState_);
    emailLoginPopup->ShowAlertMessage(true);
    return;
  }
  // A failed sign-out needs words of its own, since the player is still signed in. Either message
  // gets its WayBack from this window before Close is called.
  if (currentState_ == State::ConfirmLogout)
    WGMessagePopup::TellIn(
        MetaGame().ShowNext<WGMessagePopup>(), OfflineWords::Title(),
        Localization::Localize("still_signed_in_text",
                               "You are still signed in. To sign out, please connect to the "
                               "internet and try again."),
        WayBack(this));
  else
    WGMessagePopup::TellOfflineNext(WayBack(this));
  Close();
}

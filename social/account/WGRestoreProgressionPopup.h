#pragma once
// The sign-in window: by e-mail or Apple account, with the choice to take over the progress of an
// earlier player. It shows one of its views at a time, and a loading view while the server thinks;
// see RestoreProgressManager.

#include "engine/scene/Component.h"

class PanelryNetworkedButton;
class WGEmailLoginPopup;
class WGPreviousProgressionPopup;
enum class ServerResponse;

class WGRestoreProgressionPopup : public Component {
 public:
  enum class State {
    InitLogin = 0,
    EmailLogin = 1,
    ConfirmEmail = 2,
    PreviousProgression = 3,
    Login = 4,
    ConfirmLogout = 5,
    Reminder = 6,
  };

  Ref<WGPreviousProgressionPopup> progressionPopup;
  Ref<WGEmailLoginPopup> emailLoginPopup;
  Ref<SceneObject> initLoginGroup;
  Ref<PanelryNetworkedButton> appleSignInButton, emailLogInButton;
  Ref<Label> versionText, supportIDText;
  Ref<SceneObject> loggedGroup;
  Ref<Button> logoutButton, continueButton;
  Ref<Label> loggedText, l_versionText, l_supportIDText;
  Ref<SceneObject> confirmLogoutGroup;
  Ref<Button> confirmLogoutButton, cancelLogoutButton;
  Ref<Label> confirmLogoutText;
  Ref<SceneObject> loadingGroup;
  Ref<Label> titleLoading, textLoading;
  Ref<SceneObject> reminderGroup;
  Ref<Button> signInButton;
  Ref<Label> reminderText;

  bool showReminder = false;                            // begin with the reminder to sign in
  State currentState() const { return currentState_; }  // Nothing calls this yet.
  void Close();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ShowOnly(SceneObject* view);
  void SetState(State state);
  void ShowLoading();
  void Logout();

  void OnClick_Email(bool connected);
  void OnClick_Apple(bool connected);
  void OnAppleSignedIn(bool success);
  void OnImportResponded(ServerResponse response);
  void OnServerError(bool isWebException);

  State currentState_ = State::InitLogin;
};

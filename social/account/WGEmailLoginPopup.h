#pragma once
// Where the player types an e-mail address, and then the code that was sent there. A part of the
// sign-in window, which follows it through OnLoginAction.

#include "engine/scene/Component.h"

#include <string_view>

class Button;
class Label;
class TextField;

class WGEmailLoginPopup : public Component {
 public:
  enum class State { Login = 0, ConfirmEmail = 1 };

  Ref<SceneObject> addressGroup, codeGroup;
  Ref<TextField> addressField, codeField;
  Ref<Button> submitAddressButton, submitCodeButton, resendButton, closeButton;
  Ref<Label> alertText;
  Event<bool> OnLoginAction;  // true: a request was sent; false: the player wants back

  void UpdateUI(State state);
  void ShowAlertMessage(bool errorCode);  // that the code was wrong, or else was sent again

  static bool IsAddress(std::string_view text);

  void OnCreated() override;

 private:
  void Check();
  void SubmitAddress();
  void SubmitCode();
  void Resend();

  bool resent_ = false;
};

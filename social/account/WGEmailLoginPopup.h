#pragma once
// Where the player types an e-mail address, and then the code that was sent there. A part of the
// sign-in window, which follows it through OnLoginAction.

#include "engine/scene/Component.h"
#include "social/account/EmailAddress.h"

#include <string>

class WGEmailLoginPopup : public Component {
 public:
  enum class State { Login = 0, ConfirmEmail = 1 };

  Ref<SceneObject> emailGroup, confirmGroup, loadingImage;
  Ref<TextField> emailInput, codeInput;
  Ref<Button> submitEmail, submitCode, resendCode;
  Ref<Label> emailValidError, alertMessage;
  Event<bool> OnLoginAction;  // true: a request was sent; false: the player wants back

  void UpdateUI(State state);
  void ShowAlertMessage(int errorCode);  // 0: the code was sent again; else it was wrong
  void Close() { OnLoginAction(false); }

  void OnValueChanged_Email(const std::string& value);
  void OnClickSubmitEmail();
  void OnValueChanged_Code(const std::string& value);
  void OnClickSubmitCode();
  void OnClickResendCode();

  static bool isValidEmail(std::string_view email) { return IsEmailAddress(email); }
  static bool isNumber(std::string_view value);  // of five digits

  void OnCreated() override;
  void OnUpdate() override;
  void OnDisabled() override { verificationCode.clear(); }

 private:
  std::string userEmail, verificationCode;  // empty while what is typed will not do
  bool resendCodeRequest = false;
};

#include "social/account/WGEmailLoginPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Label.h"
#include "social/account/RestoreProgressManager.h"

using This = WGEmailLoginPopup;
static const auto described = Describe<This, Component>("WGEmailLoginPopup")
                                  .Required("emailGroup", &This::emailGroup)
                                  .Required("emailInput", &This::emailInput)
                                  .Required("submitEmail", &This::submitEmail)
                                  .Required("emailValidError", &This::emailValidError)
                                  .Required("confirmGroup", &This::confirmGroup)
                                  .Required("codeInput", &This::codeInput)
                                  .Required("submitCode", &This::submitCode)
                                  .Required("resendCode", &This::resendCode)
                                  .Required("alertMessage", &This::alertMessage)
                                  .Required("loadingImage", &This::loadingImage)
                                  .Function("Close", &This::Close);

// At each letter: a tap on a button ends the editing, so the button must be ready by then.
void This::OnCreated() {
  emailInput->changed.Add(this, &This::OnValueChanged_Email);
  codeInput->changed.Add(this, &This::OnValueChanged_Code);
  submitEmail->clicked.Add(this, &This::OnClickSubmitEmail);
  submitCode->clicked.Add(this, &This::OnClickSubmitCode);
  resendCode->clicked.Add(this, &This::OnClickResendCode);
}

void This::UpdateUI(State state) {
  emailGroup->SetActive(state == State::Login);
  confirmGroup->SetActive(state == State::ConfirmEmail);
  for (SceneObject* const hidden :
       {emailValidError->object(), alertMessage->object(), loadingImage.get()})
    hidden->SetActive(false);
  resendCode->SetInteractable(true);
  emailInput->SetText(Trim(App::Player()->email));
  OnValueChanged_Email(emailInput->text());
  codeInput->SetText("");
  OnValueChanged_Code("");
  if (std::exchange(resendCodeRequest, false) && state == State::ConfirmEmail) ShowAlertMessage(0);
}

void This::ShowAlertMessage(int errorCode) {
  constexpr Color kCalm = Color::Hex(0x17335c), kWrong = Color::Hex(0xb8402c);
  alertMessage->SetText(
      errorCode ? Localization::Localize("email_code_error",
                                         "We're Sorry, the code didn't match. Input the right code "
                                         "or try resending another one.")
                : Localization::Localize("code_sent", "Code Sent! Check your Inbox!"));
  alertMessage->SetTint(errorCode ? kWrong : kCalm);
  alertMessage->object()->SetActive(true);
}

// ---- the address ----

void This::OnValueChanged_Email(const std::string& value) {
  userEmail = isValidEmail(value) ? value : "";
  submitEmail->SetInteractable(!userEmail.empty());
  if (!userEmail.empty()) emailValidError->object()->SetActive(false);
}

// Every address is wrong while it is half typed, so the player is told only when he is done.
void This::OnUpdate() {
  if (!emailInput->focused() && !emailInput->text().empty() && userEmail.empty())
    emailValidError->object()->SetActive(true);
}

// The window is told first, here and below: a request that cannot be sent fails at once.
void This::OnClickSubmitEmail() {
  if (userEmail.empty()) return;
  App::Player()->email = userEmail;
  App::Player()->SaveState();
  OnLoginAction(true);
  RestoreProgressManager::Instance()->OnEmailLogin(App::Player()->email);
}

// ---- the code ----

bool This::isNumber(std::string_view value) {
  return value.size() == 5 && value.find_first_not_of("0123456789") == value.npos;
}

void This::OnValueChanged_Code(const std::string& value) {
  verificationCode = isNumber(value) ? value : "";
  submitCode->SetInteractable(!verificationCode.empty());
}

void This::OnClickSubmitCode() {
  const std::string code = std::exchange(verificationCode, {});
  if (code.empty()) return;
  OnLoginAction(true);
  RestoreProgressManager::Instance()->ConfirmVerificationCode(code);
}

void This::OnClickResendCode() {
  resendCodeRequest = true;
  alertMessage->object()->SetActive(false);
  resendCode->SetInteractable(false);
  submitCode->SetInteractable(false);
  loadingImage->SetActive(true);
  RestoreProgressManager::Instance()->OnEmailLogin(App::Player()->email);
}

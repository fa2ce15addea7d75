/*
 * Takes an e-mail address and then a five-digit code, and hands each to RestoreProgressManager,
 * while the surrounding window follows through OnLoginAction. UpdateUI chooses the step and resets
 * fields, messages and buttons. The change handlers keep input in userEmail and verificationCode
 * only if it will do and leave them empty otherwise; the submit buttons and their click handlers
 * go by that. resendCodeRequest carries the news of a repeated sending from a click to the next
 * UpdateUI.
 */
#include "social/account/WGEmailLoginPopup.h"

#include "app/App.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Label.h"
#include "social/account/RestoreProgressManager.h"

DESCRIBE(WGEmailLoginPopup, Component) {
  REQUIRED(emailGroup, emailInput, submitEmail, emailValidError, confirmGroup, codeInput,
           submitCode, resendCode, alertMessage, loadingImage);
  FUNCTIONS(Close);
}

// At each letter: a tap on a button ends the editing, so the button must be ready by then.
void WGEmailLoginPopup::OnCreated() {
  emailInput->changed.Add(this, &WGEmailLoginPopup::OnValueChanged_Email);
  codeInput->changed.Add(this, &WGEmailLoginPopup::OnValueChanged_Code);
  submitEmail->clicked.Add(this, &WGEmailLoginPopup::OnClickSubmitEmail);
  submitCode->clicked.Add(this, &WGEmailLoginPopup::OnClickSubmitCode);
  resendCode->clicked.Add(this, &WGEmailLoginPopup::OnClickResendCode);
}

void WGEmailLoginPopup::UpdateUI(State state) {
  emailGroup->SetActive(state == State::Login);
  confirmGroup->SetActive(state == State::ConfirmEmail);
  for (SceneObject* const hidden :
       {emailValidError->object(), alertMessage->object(), loadingImage.get()})
    hidden->SetActive(false);
  resendCode->SetInteractable(true);
  // The handlers are also called directly, here and for the code, so that the held values and the
  // buttons match the fields even if setting a text raises no event.
  emailInput->SetText(Trim(App::Player()->email));
  OnValueChanged_Email(emailInput->text());
  codeInput->SetText("");
  OnValueChanged_Code("");
  // The exchange stands first so that the flag is cleared whichever step is shown; the other way
  // round, "Code Sent!" could turn up on a later, unrelated visit.
  if (std::exchange(resendCodeRequest, false) && state == State::ConfirmEmail) ShowAlertMessage(0);
}

// Code 0 wins over any waiting time. Otherwise minutesToWait decides: 15 gives the text that asks
// for 15 minutes of patience, 0 the one that invites another try.
void WGEmailLoginPopup::ShowAlertMessage(int errorCode) {
  constexpr Color kCalm = Color::Hex(0x17335c), kWrong = Color::Hex(0xb8402c);
  const int minutes = RestoreProgressManager::Instance()->minutesToWait;
  alertMessage->SetText(
      errorCode == 0 ? Localization::Localize("code_sent", "Code Sent! Check your Inbox!")
      : minutes > 0
          ? Format(Localization::Localize("email_code_wait",
                                          "Too many codes didn't match. Please try again in {0} "
                                          "min, with a new one."),
                   minutes)
          : Localization::Localize("email_code_error",
                                   "We're Sorry, the code didn't match. Input the right code or "
                                   "try resending another one."));
  alertMessage->SetTint(errorCode ? kWrong : kCalm);
  alertMessage->object()->SetActive(true);
}

// ---- the address ----

void WGEmailLoginPopup::OnValueChanged_Email(const std::string& value) {
  userEmail = isValidEmail(value) ? value : "";
  submitEmail->SetInteractable(!userEmail.empty());
  // The error goes as soon as the address is valid, even during typing; only its appearance waits
  // for the end of editing, in OnUpdate.
  if (!userEmail.empty()) emailValidError->object()->SetActive(false);
}

// Every address is wrong while it is half typed, so the player is told only when he is done.
void WGEmailLoginPopup::OnUpdate() {
  if (!emailInput->focused() && !emailInput->text().empty() && userEmail.empty())
    emailValidError->object()->SetActive(true);
}

// The window is told first, here and below: a request that cannot be sent fails at once.
void WGEmailLoginPopup::OnClickSubmitEmail() {
  if (userEmail.empty()) return;
  const Deeds::TimePasses noDeed;
  // Stored before the window is told, because UpdateUI fills the field from the player's address
  // and would otherwise bring back the old one.
  App::Player()->email = userEmail;
  App::Player()->SaveState();
  OnLoginAction(true);
  RestoreProgressManager::Instance()->OnEmailLogin(App::Player()->email);
}

// ---- the code ----

bool WGEmailLoginPopup::isNumber(std::string_view value) {
  // "01234" will do; "1234" and "12 45" will not. The code stays text, so a leading zero is not
  // lost.
  return value.size() == 5 && value.find_first_not_of("0123456789") == value.npos;
}

void WGEmailLoginPopup::OnValueChanged_Code(const std::string& value) {
  verificationCode = isNumber(value) ? value : "";
  submitCode->SetInteractable(!verificationCode.empty());
}

void WGEmailLoginPopup::OnClickSubmitCode() {
  // Taken out before the window is told: the local copy survives if OnDisabled clears the member,
  // and a second tap finds nothing to send until the field changes again.
  const std::string code = std::exchange(verificationCode, {});
  if (code.empty()) return;
  OnLoginAction(true);
  resendCodeRequest = true;  // should the server ask for a second one, that is on its way
  RestoreProgressManager::Instance()->ConfirmVerificationCode(code);
}

void WGEmailLoginPopup::OnClickResendCode() {
  resendCodeRequest = true;
  alertMessage->object()->SetActive(false);
  // This button stays locked until UpdateUI runs, so repeated taps don't send several requests.
  // The submit button comes back with the next valid code typed.
  resendCode->SetInteractable(false);
  submitCode->SetInteractable(false);
  loadingImage->SetActive(true);
  RestoreProgressManager::Instance()->OnEmailLogin(App::Player()->email);
}

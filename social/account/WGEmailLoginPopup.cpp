#include "social/account/WGEmailLoginPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Label.h"
#include "social/account/RestoreProgressManager.h"

using This = WGEmailLoginPopup;
static const auto described = Describe<This, Component>("WGEmailLoginPopup")
                                  .Required("addressGroup", &This::addressGroup)
                                  .Required("codeGroup", &This::codeGroup)
                                  .Required("addressField", &This::addressField)
                                  .Required("codeField", &This::codeField)
                                  .Required("submitAddressButton", &This::submitAddressButton)
                                  .Required("submitCodeButton", &This::submitCodeButton)
                                  .Required("resendButton", &This::resendButton)
                                  .Required("closeButton", &This::closeButton)
                                  .Required("alertText", &This::alertText);

static constexpr size_t kCodeDigits = 5;

void WGEmailLoginPopup::OnCreated() {
  addressField->changed.Add(this, [this](const std::string&) { Check(); });
  codeField->changed.Add(this, [this](const std::string&) { Check(); });
  submitAddressButton->clicked.Add(this, &This::SubmitAddress);
  submitCodeButton->clicked.Add(this, &This::SubmitCode);
  resendButton->clicked.Add(this, &This::Resend);
  closeButton->clicked.Add(this, [this] { OnLoginAction(false); });
}

void WGEmailLoginPopup::UpdateUI(State state) {
  addressGroup->SetActive(state == State::Login);
  codeGroup->SetActive(state == State::ConfirmEmail);
  alertText->object()->SetActive(false);
  addressField->SetText(App::Player()->email);
  codeField->SetText("");
  Check();
  if (std::exchange(resent_, false) && state == State::ConfirmEmail) ShowAlertMessage(false);
}

void WGEmailLoginPopup::ShowAlertMessage(bool errorCode) {
  constexpr Color kCalm = Color::Hex(0x17335c), kWrong = Color::Hex(0xb8402c);
  alertText->SetText(errorCode
                         ? Localization::Localize(
                               "email_code_error",
                               "We're Sorry, the code didn't match. Input the right code or try "
                               "resending another one.")
                         : Localization::Localize("code_sent", "Code Sent! Check your Inbox!"));
  alertText->SetTint(errorCode ? kWrong : kCalm);
  alertText->object()->SetActive(true);
}

// name@place.end, without anything that mail servers would not take.
bool WGEmailLoginPopup::IsAddress(std::string_view text) {
  const size_t at = text.find('@');
  if (at == 0 || at == text.npos || text.find_first_of("@ ,;<>\"", at + 1) != text.npos ||
      text.substr(0, at).find_first_of(" ,;<>\"") != text.npos)
    return false;
  const std::string_view place = text.substr(at + 1);
  const size_t dot = place.rfind('.');
  return dot != place.npos && dot > 0 && place.size() - dot > 2 && place.front() != '.' &&
         !Contains(place, "..");
}

void WGEmailLoginPopup::Check() {
  submitAddressButton->SetInteractable(IsAddress(addressField->text()));
  submitCodeButton->SetInteractable(codeField->text().size() == kCodeDigits);
}

void WGEmailLoginPopup::SubmitAddress() {
  App::Player()->email = addressField->text();
  App::Player()->SaveState();
  OnLoginAction(true);
  RestoreProgressManager::Instance()->OnEmailLogin(App::Player()->email);
}

void WGEmailLoginPopup::SubmitCode() {
  OnLoginAction(true);
  RestoreProgressManager::Instance()->ConfirmVerificationCode(codeField->text());
}

void WGEmailLoginPopup::Resend() {
  resent_ = true;
  OnLoginAction(true);
  RestoreProgressManager::Instance()->OnEmailLogin(App::Player()->email);
}

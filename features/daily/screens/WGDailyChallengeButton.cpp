/*
 * Keeps a plain lobby button in step with the daily challenge and opens the calendar on a tap.
 * UpdateButtonState does all the drawing and runs on enabling, on two notifications and once a
 * second. A tap sends a server request, and inRequest holds the button off until OnComplete opens
 * the calendar.
 */
#include "features/daily/screens/WGDailyChallengeButton.h"

#include "app/NotificationCenter.h"
#include "engine/ui/graphics/Image.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "net/PanelryNetworkedButton.h"

DESCRIBE(WGDailyChallengeButton, Component) {
  REQUIRED(Button_DailyChallenge, iconImage, checkMark);
  FIELDS(sunIcon, moonIcon);
  Function(WGDailyChallengeManager::DAILY_CHALLENGE_DATA_UPDATE,
           &WGDailyChallengeButton::UpdateButtonState);
  Function("OnLocalize", &WGDailyChallengeButton::UpdateButtonState);
}

std::string WGDailyChallengeButton::GetTimeStringToNextChallenge() {
  return WGDailyChallengeManagerHelper::GetTimeSpanToNextChallenge().Format("hh:mm:ss");
}

void WGDailyChallengeButton::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {WGDailyChallengeManager::DAILY_CHALLENGE_DATA_UPDATE, "OnLocalize"});
  // The connection result is ignored, as the calendar opens even when the request fails.
  Button_DailyChallenge->OnConnectionClick.Add(this, [this](bool) { OnClick_DailyChallenge(); });
}

void WGDailyChallengeButton::OnEnabled() {
  UpdateButtonState();
  // The change between sun and moon comes with the clock, so waiting for a notification could
  // leave the old icon up.
  Every(1, "refresh", {this, &WGDailyChallengeButton::UpdateButtonState});
}

void WGDailyChallengeButton::UpdateButtonState() {
  WGDailyChallengeManager* const manager = WGDailyChallengeManager::Instance();
  const bool shown = manager && WGDailyChallengeManager::FeatureAvailable() &&
                     WGDailyChallengeManager::CurrentLanguageSupported();
  // Hides the button's object and not this one, whose timer must keep running to show it again.
  Button_DailyChallenge->object()->SetActive(shown);
  if (!shown) return;
  Button_DailyChallenge->SetInteractable(manager->IsDataReady && !inRequest);
  iconImage->SetSprite(WGDailyChallengeManagerHelper::MorningChallengeAvailableNow() ? sunIcon
                                                                                     : moonIcon);
  checkMark->SetActive(manager->OpenChallenge().done);
}

void WGDailyChallengeButton::OnClick_DailyChallenge() {
  Button_DailyChallenge->AskOn();
  // A second tap during a request renews the wish for an answer through AskOn above, but sends no
  // second request.
  if (std::exchange(inRequest, true)) return;
  WGDailyChallengeManager::Instance()->RequestServerUpdate(
      {this, &WGDailyChallengeButton::OnComplete});
}

// Without an answer, the calendar shows what was known before.
void WGDailyChallengeButton::OnComplete(bool) {
  // Cleared even if the answer is no longer wanted, or the button would stay disabled.
  inRequest = false;
  if (Button_DailyChallenge->IsAnswerWanted()) WGDailyChallengeV2Popup::Open();
}

#include "features/daily/screens/WGDailyChallengeButton.h"

#include "app/NotificationCenter.h"
#include "engine/ui/graphics/Image.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "net/PanelryNetworkedButton.h"

using This = WGDailyChallengeButton;
using Manager = WGDailyChallengeManager;
using Helper = WGDailyChallengeManagerHelper;
static const auto described =
    Describe<This, Component>("WGDailyChallengeButton")
        .Required("Button_DailyChallenge", &This::Button_DailyChallenge)
        .Required("iconImage", &This::iconImage)
        .Required("checkMark", &This::checkMark)
        .Field("sunIcon", &This::sunIcon)
        .Field("moonIcon", &This::moonIcon)
        .Function(Manager::DAILY_CHALLENGE_DATA_UPDATE, &This::UpdateButtonState)
        .Function("OnLocalize", &This::UpdateButtonState);

std::string This::GetTimeStringToNextChallenge() {
  return Helper::GetTimeSpanToNextChallenge().Format("hh:mm:ss");
}

void This::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, Manager::DAILY_CHALLENGE_DATA_UPDATE);
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnLocalize");
  Button_DailyChallenge->OnConnectionClick.Add(this, [this](bool) { OnClick_DailyChallenge(); });
}

void This::OnEnabled() {
  UpdateButtonState();
  Every(1, "refresh", {this, &This::UpdateButtonState});
}

void This::UpdateButtonState() {
  Manager* const manager = Manager::Instance();
  const bool shown = manager && Manager::FeatureAvailable() && Manager::CurrentLanguageSupported();
  Button_DailyChallenge->object()->SetActive(shown);
  if (!shown) return;
  Button_DailyChallenge->SetInteractable(manager->IsDataReady && !inRequest);
  iconImage->SetSprite(Helper::MorningChallengeAvailableNow() ? sunIcon : moonIcon);
  checkMark->SetActive(manager->OpenChallenge().done);
}

void This::OnClick_DailyChallenge() {
  if (std::exchange(inRequest, true)) return;
  Button_DailyChallenge->WaitingStatus(true);
  Manager::Instance()->RequestServerUpdate({this, &This::OnComplete});
}

// Without an answer, the calendar shows what was known before.
void This::OnComplete(bool) {
  inRequest = false;
  Button_DailyChallenge->WaitingStatus(false);
  WGDailyChallengeV2Popup::Open();
}

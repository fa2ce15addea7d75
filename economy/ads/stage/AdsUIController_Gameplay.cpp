#include "economy/ads/stage/AdsUIController_Gameplay.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "economy/ads/AdsHooks.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"

DESCRIBE(AdsUIController_Gameplay, Component) {
  FIELDS(incentivizedButton, petIcon, incentivizedPlaceholder, howToPlayButton, removeAdsButton,
         removeAdsButtonOpposer, hintButtonGroup, megaHintButtonGroup, pickerHintButtonGroup,
         shuffleButtonGroup);
}

static constexpr Games kWithoutVideoButton{GameId::Lexomire, GameId::Pocketril, GameId::Groveline};

static void ShowIfThere(SceneObject* object, bool shown) {
  if (object) object->SetActive(shown);
}

void AdsUIController_Gameplay::OnCreated() {
  if (auto* const controller = AdsUIController::Instance()) controller->gameplayController = this;
}

void AdsUIController_Gameplay::ToggleIncentivizedButton() const {
  if (incentivizedButton) ToggleVideoButton();
  const bool opposed = removeAdsButtonOpposer && removeAdsButtonOpposer->active();
  ShowIfThere(removeAdsButton, AdsManager::ShowAdsControlButtons(false) && !opposed);
}

void AdsUIController_Gameplay::ToggleVideoButton() const {
  if (kWithoutVideoButton.HasRunning()) return ShowIfThere(incentivizedButton, false);
  const bool videos = AdsManager::Instance()->VideoEnabledAndUnlocked();
  ShowIfThere(howToPlayButton, App::Player()->level() >= 2 && !videos);
  ShowIfThere(incentivizedButton, videos);
  ShowIfThere(incentivizedPlaceholder, false);
  ShowIfThere(petIcon, videos && AdsHooks::Get().videoPetActive() &&
                           !PlayerHooks::Get().playingDailyChallenge());
}

SceneObject* AdsUIController_Gameplay::ShuffleButtonGroup() const {
  return shuffleButtonGroup ? shuffleButtonGroup.get() : object()->FindBelow("Shuffle");
}

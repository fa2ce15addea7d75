/*
 * Decides which ad-related buttons a level shows. ToggleIncentivizedButton is the entry: it
 * settles the video button with its companions, then the button for removing ads. The answers come
 * from AdsManager, the player's level and the hooks at the time of the call, and nothing is
 * stored, so it has to be called again when any of them changes.
 */
#include "economy/ads/stage/AdsUIController_Gameplay.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "common/Extensions.h"
#include "economy/ads/AdsHooks.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"

DESCRIBE(AdsUIController_Gameplay, Component) {
  FIELDS(incentivizedButton, petIcon, incentivizedPlaceholder, howToPlayButton, removeAdsButton,
         removeAdsButtonOpposer, hintButtonGroup, megaHintButtonGroup, pickerHintButtonGroup,
         shuffleButtonGroup);
}

static constexpr Games kWithoutVideoButton{GameId::Lexomire, GameId::Pocketril, GameId::Groveline};

void AdsUIController_Gameplay::OnCreated() {
  if (auto* const controller = AdsUIController::Instance()) controller->gameplayController = this;
}

void AdsUIController_Gameplay::ToggleIncentivizedButton() const {
  if (incentivizedButton) ToggleVideoButton();
  // Read after ToggleVideoButton, so an opposer that was switched there counts with its new state.
  const bool opposed = removeAdsButtonOpposer && removeAdsButtonOpposer->active();
  SetShown(removeAdsButton, AdsManager::ShowAdsControlButtons(false) && !opposed);
}

void AdsUIController_Gameplay::ToggleVideoButton() const {
  // In these games the method ends here, and the how-to-play button, placeholder and pet icon stay
  // as the scene has them.
  if (kWithoutVideoButton.HasRunning()) return SetShown(incentivizedButton, false);
  const bool videos = AdsManager::Instance()->VideoEnabledAndUnlocked();
  // At level 1 without videos neither button shows; from level 2 the how-to-play button does,
  // until videos are unlocked and the video button replaces it.
  SetShown(howToPlayButton, App::Player()->level() >= 2 && !videos);
  SetShown(incentivizedButton, videos);
  SetShown(incentivizedPlaceholder, false);
  SetShown(petIcon, videos && AdsHooks::Get().videoPetActive() &&
                        !PlayerHooks::Get().playingDailyChallenge());
}

SceneObject* AdsUIController_Gameplay::ShuffleButtonGroup() const {
  return shuffleButtonGroup ? shuffleButtonGroup.get() : object()->FindBelow("Shuffle");
}

#include "economy/ads/stage/AdsUIController_Gameplay.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "economy/ads/AdsHooks.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"

using This = AdsUIController_Gameplay;

static const auto described = Describe<This, Component>("AdsUIController_Gameplay")
                                  .Field("incentivizedButton", &This::incentivizedButton)
                                  .Field("petIcon", &This::petIcon)
                                  .Field("incentivizedPlaceholder", &This::incentivizedPlaceholder)
                                  .Field("howToPlayButton", &This::howToPlayButton)
                                  .Field("removeAdsButton", &This::removeAdsButton)
                                  .Field("removeAdsButtonOpposer", &This::removeAdsButtonOpposer)
                                  .Field("hintButtonGroup", &This::hintButtonGroup)
                                  .Field("megaHintButtonGroup", &This::megaHintButtonGroup)
                                  .Field("pickerHintButtonGroup", &This::pickerHintButtonGroup)
                                  .Field("shuffleButtonGroup", &This::shuffleButtonGroup);

static constexpr Games kWithoutVideoButton{GameId::Lexomire, GameId::Pocketril, GameId::Groveline};

static void Show(SceneObject* object, bool shown) {
  if (object) object->SetActive(shown);
}

void This::OnCreated() {
  if (auto* const controller = AdsUIController::Instance()) controller->gameplayController = this;
}

void This::ToggleIncentivizedButton() const {
  if (incentivizedButton) ToggleVideoButton();
  const bool opposed = removeAdsButtonOpposer && removeAdsButtonOpposer->active();
  Show(removeAdsButton, AdsManager::ShowAdsControlButtons(false) && !opposed);
}

void This::ToggleVideoButton() const {
  if (kWithoutVideoButton.HasRunning()) return Show(incentivizedButton, false);
  const bool videos = AdsManager::Instance()->VideoEnabledAndUnlocked();
  Show(howToPlayButton, App::Player()->level() >= 2 && !videos);
  Show(incentivizedButton, videos);
  Show(incentivizedPlaceholder, false);
  Show(petIcon, MetaGame().supportsPets() && videos && AdsHooks::Get().videoPetActive() &&
                    !PlayerHooks::Get().playingDailyChallenge());
}

SceneObject* This::ShuffleButtonGroup() const {
  return shuffleButtonGroup ? shuffleButtonGroup.get() : object()->FindBelow("Shuffle");
}

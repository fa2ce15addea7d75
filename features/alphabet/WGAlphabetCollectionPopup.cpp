/*
 * Shows the words of the current collection, the letters in the box and the reward, and pays the
 * reward once the collection is complete. Setup draws all of it from the manager's state, both on
 * opening and after the coins have flown, so it must cope with being run again. Collecting changes
 * the balance first, and the celebration follows as a routine.
 */
#include "features/alphabet/WGAlphabetCollectionPopup.h"

#include "app/Rewards.h"
#include "app/econ/CurrencyController.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/AlphabetWordRegion.h"
#include "ui/audio/Play.h"

#include <algorithm>

DESCRIBE(WGAlphabetCollectionPopup, Popup) {
  REQUIRED(collection, progressWindow, completeWindow, infoWindow, wordRegion, progressSlider,
           sliderLabel, boxText, rewardAmount, infoButton, closeInfoButton, closeButton,
           collectButton, coinsAnim);
}

void WGAlphabetCollectionPopup::OnStart() {
  if (!Alphabet2Manager::Instance()) return Close();
  infoButton->clicked.Add(this, [this] { ShowInfo(true); });
  closeInfoButton->clicked.Add(this, [this] { ShowInfo(false); });
  collectButton->clicked.Add(this, &WGAlphabetCollectionPopup::onClick_Collect);
  closeButton->clicked.Add(this, [this] { Close(); });
  Setup();
  // Comes after Setup, which hides the info page. The request is cleared as it is read.
  if (std::exchange(startInfo, false)) ShowInfo(true);
}

void WGAlphabetCollectionPopup::Setup() {
  constexpr int kFull = Alphabet2Manager::tilesPerCollectionBox;
  const bool complete = Alphabet().IsCurrentCollectionComplete();
  const int letters = std::min<int>(std::ssize(Alphabet().GetCurrentCollectionBox()), kFull);
  progressWindow->SetActive(!complete);
  completeWindow->SetActive(complete);
  // Must follow the switch of the two windows above, because ShowInfo looks at progressWindow to
  // decide whether the info button is seen.
  ShowInfo(false);
  wordRegion->Setup(Alphabet().GetCurrentCollection(), Alphabet().GetCurrentCollectionProgress());
  progressSlider->SetFill(static_cast<float>(letters) / kFull);
  sliderLabel->SetText(Format("{0}/{1}", letters, kFull));
  boxText->SetText(
      letters < kFull
          ? Localization::Localize("alphabet_fill_box", "Collect tiles to open the next box")
          : Localization::Localize("alphabet_box_full",
                                   "The box is full and opens in your next level"));
  rewardAmount->SetText(AmountText(Alphabet().GetCurrentRewardAmount()));
}

void WGAlphabetCollectionPopup::ShowInfo(bool shown) {
  infoWindow->SetActive(shown);
  collection->SetActive(!shown);
  infoButton->object()->SetActive(!shown && progressWindow->active());
}

void WGAlphabetCollectionPopup::onClick_Collect() {
  if (!Alphabet().IsCurrentCollectionComplete()) return;
  collectButton->SetInteractable(false);
  // Amount and balance are both read before CollectReward, as they describe the state before it.
  // The counter is set back to the old balance, so that the flying coins can then add the gain to
  // it.
  const Decimal amount = Alphabet().GetCurrentRewardAmount();
  const Decimal before = CurrencyController::GetBalance();
  Alphabet().CollectReward();
  coinsAnim->Set(before);
  StartRoutine(PlayCelebrationAnimation(amount));
}

Routine WGAlphabetCollectionPopup::PlayCelebrationAnimation(Decimal amount) {
  PlaySound("AlphabetComplete");
  // The rain is optional: if the moldkit does not load, the coins still follow.
  if (const auto* const rain = MoldkitLoader::LoadMoldkit("CoinParticles", "coin_explosion_rain"))
    SceneObject::Copy(rain, wordRegion->object());
  co_await Seconds(2.5);
  // Setup waits for the coins to finish, so the completed words stay in view until then.
  coinsAnim->PlayGain(amount, {this, &WGAlphabetCollectionPopup::Setup});
}

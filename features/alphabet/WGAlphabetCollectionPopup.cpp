#include "features/alphabet/WGAlphabetCollectionPopup.h"

#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/AlphabetWordRegion.h"
#include "net/tracking/Events.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

using This = WGAlphabetCollectionPopup;
static const auto described = Describe<This, Component>("WGAlphabetCollectionPopup")
                                  .Required("collection", &This::collection)
                                  .Required("progressWindow", &This::progressWindow)
                                  .Required("completeWindow", &This::completeWindow)
                                  .Required("infoWindow", &This::infoWindow)
                                  .Required("wordRegion", &This::wordRegion)
                                  .Required("progressSlider", &This::progressSlider)
                                  .Required("sliderLabel", &This::sliderLabel)
                                  .Required("rewardAmount", &This::rewardAmount)
                                  .Required("infoButton", &This::infoButton)
                                  .Required("closeInfoButton", &This::closeInfoButton)
                                  .Required("closeButton", &This::closeButton)
                                  .Required("collectButton", &This::collectButton)
                                  .Required("coinsAnim", &This::coinsAnim);

static Alphabet2Manager& Alphabet() {
  return *Alphabet2Manager::Instance();
}

void This::OnStart() {
  if (!Alphabet2Manager::Instance()) return Close();
  infoButton->clicked.Add(this, &This::onClick_Info);
  closeInfoButton->clicked.Add(this, &This::onClick_CloseInfo);
  collectButton->clicked.Add(this, &This::onClick_Collect);
  closeButton->clicked.Add(this, &This::onClick_Close);
  Setup();
  if (std::exchange(startInfo, false)) ShowInfoWindow();
}

void This::Setup() {
  constexpr int kFull = Alphabet2Manager::tilesPerCollectionBox;
  const bool complete = Alphabet().IsCurrentCollectionComplete();
  const int letters = std::min<int>(std::ssize(Alphabet().GetCurrentCollectionBox()), kFull);
  progressWindow->SetActive(!complete);
  completeWindow->SetActive(complete);
  ShowInfo(false);
  wordRegion->Setup(Alphabet().GetCurrentCollection(), Alphabet().GetCurrentCollectionProgress());
  progressSlider->SetFill(static_cast<float>(letters) / kFull);
  sliderLabel->SetText(Format("{0}/{1}", letters, kFull));
  rewardAmount->SetText(AmountText(Alphabet().GetCurrentRewardAmount()));
}

void This::ShowInfoWindow() {
  ShowInfo(true);
}

void This::ShowInfo(bool shown) {
  infoWindow->SetActive(shown);
  collection->SetActive(!shown);
  infoButton->object()->SetActive(!shown && progressWindow->active());
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}

void This::onClick_Collect() {
  if (!Alphabet().IsCurrentCollectionComplete()) return;
  collectButton->SetInteractable(false);
  const Decimal amount = Alphabet().GetCurrentRewardAmount();
  const Decimal before = CurrencyController::GetBalance();
  CurrencyController::CreditBalance(amount, Events::WG_ALPHABET_COLLECTION);
  Alphabet().CompleteCurrentCollection();
  coinsAnim->Set(before);
  StartRoutine(PlayCelebrationAnimation(amount));
}

Routine This::PlayCelebrationAnimation(Decimal amount) {
  PlayEventSound("AlphabetComplete");
  if (const auto* const rain = MoldkitLoader::LoadMoldkit("CoinParticles", "coin_explosion_rain"))
    SceneObject::Copy(rain, wordRegion->object());
  co_await Seconds(2.5);
  const Decimal balance = CurrencyController::GetBalance();
  coinsAnim->OnCompleteCallback = Action(this, &This::Setup);
  coinsAnim->Play(balance - amount, balance);
}

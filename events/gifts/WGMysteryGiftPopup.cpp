#include "events/gifts/WGMysteryGiftPopup.h"

#include "app/App.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/gifts/MysteryGiftManager.h"
#include "net/tracking/Events.h"
#include "ui/audio/WGAudioController.h"
#include "ui/windows/KVQWindow.h"

using This = WGMysteryGiftPopup;
static const auto described = Describe<This, Component>("WGMysteryGiftPopup")
                                  .Required("collectButton", &This::collectButton)
                                  .Required("coinAmountText", &This::coinAmountText)
                                  .Field("coinsAnim", &This::coinsAnim)
                                  .Field("gift", &This::gift);

static int Reward() {
  return App::getGameEcon()->mysteryGiftReward;
}

void This::OnCreated() {
  if (coinsAnim) coinsAnim->OnCompleteCallback = {this, &This::OnCoinsAnimFinished};
  collectButton->clicked.Add(this, &This::OnCollect);
}

void This::OnEnabled() {
  coinAmountText->SetText(AmountText(Reward()));
}

void This::OnCollect() {
  if (std::exchange(collected_, true)) return;
  collectButton->SetInteractable(false);
  App::Player()->AddCredits(Reward(), Events::WG_MYSTERY_GIFT_REWARD);
  App::Player()->SaveState();
  MysteryGiftManager::MarkReceived();
  if (auto* const audio = WGAudioController::Instance())
    audio->sound->PlayGameSpecificSound("MysteryGiftOpen");
  if (gift) gift->Play("Open");
  After(1.5f, "coins", {this, &This::PlayCoinsAnim});
}

void This::PlayCoinsAnim() {
  if (!coinsAnim) return OnCoinsAnimFinished();
  const Decimal& balance = App::Player()->credits();
  coinsAnim->Play(balance - Reward(), balance);
}

void This::OnCoinsAnimFinished() {
  KVQWindow::CloseWindow(object());
}

// Also when the player leaves before the coins have flown.
void This::OnDisabled() {
  if (collected_) CurrencyController::HandleBalanceChanged(CurrencyType::credits);
}

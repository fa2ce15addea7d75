/*
 * Pays the coins of the mystery gift when its button is pressed, then plays the opening and the
 * coin animation and closes. The payment is finished before any animation starts, so closing early
 * costs the player nothing. Subclasses can replace the steps, which run from OnCollect through
 * PlayCoinsAnim to OnCoinsAnimFinished.
 */
#include "events/gifts/WGMysteryGiftPopup.h"

#include "app/due/Winnings.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/gifts/MysteryGiftEcon.h"
#include "events/gifts/MysteryGiftManager.h"
#include "net/tracking/Events.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGMysteryGiftPopup, Component) {
  REQUIRED(collectButton, coinAmountText);
  FIELDS(coinsAnim, gift);
}

static int Reward() {
  return MysteryGiftEcon::Get().mysteryGiftReward;
}

void WGMysteryGiftPopup::OnCreated() {
  collectButton->clicked.Add(this, &WGMysteryGiftPopup::OnCollect);
}

void WGMysteryGiftPopup::OnEnabled() {
  coinAmountText->SetText(AmountText(Reward()));
}

void WGMysteryGiftPopup::OnCollect() {
  // A second press must not pay again or start a second timer.
  if (std::exchange(collected_, true)) return;
  if (!Winnings::Find(MysteryGiftManager::kGift)) return OnCoinsAnimFinished();  // he has had it
  collectButton->SetInteractable(false);
  // Lives to the end of the method, so paying and marking both fall within this taking.
  const Winnings::Taking taken(MysteryGiftManager::kGift);
  Rewards::Give("credits", Reward(), {Events::WG_MYSTERY_GIFT_REWARD});
  MysteryGiftManager::MarkReceived();
  PlaySound("MysteryGiftOpen");
  if (gift) gift->Play("Open");
  After(1.5f, "coins", {this, &WGMysteryGiftPopup::PlayCoinsAnim});
}

void WGMysteryGiftPopup::PlayCoinsAnim() {
  // Without a coin animation nothing would call back, so the window is closed directly.
  if (!coinsAnim) return OnCoinsAnimFinished();
  coinsAnim->PlayGain(Reward(), {this, &WGMysteryGiftPopup::OnCoinsAnimFinished});
}

void WGMysteryGiftPopup::OnCoinsAnimFinished() {
  KVQWindow::CloseWindow(object());
}

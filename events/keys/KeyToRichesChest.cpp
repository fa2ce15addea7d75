/*
 * Runs one chest of the window: it shows what it holds, takes the click and plays the key's flight
 * and the opening. Setup fills the chest and makes it pressable; a click has the event handler pay
 * the reward and take a key, and only if that succeeds does the animation start. The popup is told
 * at the click and again when the reward should appear.
 */
#include "events/keys/KeyToRichesChest.h"

#include "common/AmountText.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/keys/KeyToRichesPopup.h"
#include "ui/audio/Play.h"

DESCRIBE(KeyToRichesChest, Component) {
  REQUIRED(glowingKey, goldenPicture, rewardPicture, amount, debugText, button);
  FIELDS(keyMoveDuration, rewardParticleDelay);
}

void KeyToRichesChest::OnCreated() {
  button->clicked.Add(this, &KeyToRichesChest::OnClick);
}

void KeyToRichesChest::Setup(int place, const Reward& reward, KeyToRichesPopup& window) {
  index = place;
  popup = &window;
  // Hold takes its pictures from popup, which therefore has to be set before.
  Hold(reward);
  button->SetInteractable(true);
  // Times 5 modulo 9 gives the chests 0 to 8 the steps 0, 5, 1, 6, 2, 7, 3, 8, 4, so each has its
  // own delay: chest 1 starts after 1.75 seconds, chest 2 after 0.35.
  After(0.35f * static_cast<float>(index * 5 % KeyToRichesEventHandler::kChests),
        "wait",  // never two side by side
        Action(this, [this] { Get<ClipPlayer>()->Play("Wait"); }));
}

void KeyToRichesChest::Hold(const Reward& reward) {
  currentReward = reward;
  const bool golden = reward.rewardType == KeyToRichesEventHandler::GOLDEN_CURRENCY;
  goldenPicture->SetActive(golden);
  rewardPicture->object()->SetActive(!golden);
  // Golden currency has its own picture, so the list skips it: coins use entry 0 and common tiles,
  // type 2, use entry 1.
  if (!golden)
    rewardPicture->SetSprite(popup->rewardPictures.at(std::max(reward.rewardType - 1, 0)));
  amount->SetText(AmountText(reward.count));
  ShowDebugText(KeyToRichesEventHandler::Instance->showChestContent);
}

void KeyToRichesChest::ShowDebugText(bool show) {
  debugText->SetText(currentReward ? currentReward->ToString() : "empty");
  debugText->object()->SetActive(show);
}

void KeyToRichesChest::OnClick() {
  if (!currentReward || !KeyToRichesEventHandler::Instance) return;
  // Comes before the payment, so that what is paid is what the chest holds after this call.
  popup->PutNextInto(index);
  // Without a key nothing is paid, and the chest stays pressable.
  if (!KeyToRichesEventHandler::Instance->OpenChest(*currentReward)) return;
  button->SetInteractable(false);
  CancelTimer("wait");
  StartRoutine(Open());
  popup->OnCollect(index);
}

// With the default of 0.8 for keyMoveDuration, the key appears until 0.3, flies until 1.1 and
// starts to fade at 0.6. The clip opens the chest at 1.1, as the key arrives, and the reward
// follows at 2.3. The last wait subtracts kFade, so keyMoveDuration has to stay above 0.3.
Routine KeyToRichesChest::Open() {
  constexpr float kFade = 0.3f;
  glowingKey->SetActive(true);
  glowingKey->SetWorldPosition(popup->keyStart->worldPosition());
  Tween::Alpha(glowingKey, 1, kFade).From(0);
  co_await Seconds(kFade);
  Tween::AnchoredX(glowingKey, 0, keyMoveDuration).SetEase(Ease::kLinear);
  Tween::AnchoredY(glowingKey, 0, keyMoveDuration).SetEase(Ease::kInSine);
  co_await Seconds(kFade);
  Tween::Alpha(glowingKey, 0, keyMoveDuration).SetEase(Ease::kInQuad);
  co_await Seconds(keyMoveDuration - kFade);
  Get<ClipPlayer>()->Play("Open");
  PlaySound("RichesChestOpens");
  co_await Seconds(rewardParticleDelay);
  popup->AnimateReward(index);
}

void KeyToRichesChest::RevealReward() {
  button->SetInteractable(false);
  // Otherwise a "Wait" still pending from Setup could start over the reveal.
  CancelTimer("wait");
  After(0.3f, "reveal", Action(this, [this] { Get<ClipPlayer>()->Play("Reveal"); }));
}

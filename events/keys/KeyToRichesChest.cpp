#include "events/keys/KeyToRichesChest.h"

#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "events/keys/KeyToRichesPopup.h"

using This = KeyToRichesChest;
using Handler = KeyToRichesEventHandler;
static const auto described = Describe<This, Component>("KeyToRichesChest")
                                  .Required("glowingKey", &This::glowingKey)
                                  .Required("goldenPicture", &This::goldenPicture)
                                  .Required("rewardPicture", &This::rewardPicture)
                                  .Required("amount", &This::amount)
                                  .Required("debugText", &This::debugText)
                                  .Required("button", &This::button)
                                  .Field("keyMoveDuration", &This::keyMoveDuration)
                                  .Field("rewardParticleDelay", &This::rewardParticleDelay);

void This::OnCreated() {
  button->clicked.Add(this, &This::OnClick);
}

void This::Setup(int place, const Reward& reward, KeyToRichesPopup& window) {
  index = place;
  currentReward = reward;
  popup = &window;
  const bool golden = reward.rewardType == Handler::GOLDEN_CURRENCY;
  goldenPicture->SetActive(golden);
  rewardPicture->object()->SetActive(!golden);
  if (!golden)
    rewardPicture->SetSprite(window.rewardPictures.at(std::max(reward.rewardType - 1, 0)));
  amount->SetText(AmountText(reward.count));
  button->SetInteractable(true);
  After(0.35f * static_cast<float>(index * 5 % Handler::kChests), "wait",  // never two side by side
        Action(this, [this] { Get<ClipPlayer>()->Play("Wait"); }));
  ShowDebugText(Handler::Instance->showChestContent);
}

void This::ShowDebugText(bool show) {
  debugText->SetText(currentReward ? currentReward->ToString() : "empty");
  debugText->object()->SetActive(show);
}

void This::OnClick() {
  if (!currentReward || !Handler::Instance || !Handler::Instance->OpenChest(*currentReward)) return;
  button->SetInteractable(false);
  CancelTimer("wait");
  StartRoutine(Open());
  popup->OnCollect(index);
}

Routine This::Open() {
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
  PlayEventSound("RichesChestOpens");
  co_await Seconds(rewardParticleDelay);
  popup->AnimateReward(index);
}

void This::RevealReward() {
  button->SetInteractable(false);
  CancelTimer("wait");
  After(0.3f, "reveal", Action(this, [this] { Get<ClipPlayer>()->Play("Reveal"); }));
}

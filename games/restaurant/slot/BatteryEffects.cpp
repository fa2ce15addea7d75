/*
 * Runs the timed effects that show won spins. BatteryCollectEffect lets particles out, then
 * switches on a WindField that steers them to a target, and last announces the gain.
 * LDQBatteryGettingPopup flashes a battery each time it is enabled, then tells LDQSlotUIManager
 * that the payout has been shown, which lets the spin go on.
 */
#include "games/restaurant/slot/BatteryEffects.h"

#include "app/NotificationCenter.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Particles.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/slot/LDQSpinInfoController.h"
#include "ui/audio/Play.h"
#include "ui/windows/OneAtATime.h"

namespace Larderlux {

DESCRIBE(BatteryCollectEffect, Component) {
  REQUIRED(batteryParticles, windField);
  FIELDS(windFieldDelay, showTextDelay);
}
DESCRIBE(WindField, Component) {
  REQUIRED(particles, towards);
}
DESCRIBE(LDQBatteryGettingPopup, Component) {
  REQUIRED(batteryObject, canvasGroup);
}

void BatteryCollectEffect::Play(int spins, const SceneObject* origin) {
  windField->SetActive(false);
  batteryParticles->object()->SetWorldPosition((origin ? origin : object())->worldPosition());
  StartRoutine(PlayBatteryCollectEffect(spins));
}

// Where the player can see them come.
Routine BatteryCollectEffect::PlayBatteryCollectEffect(int spinGain) {
  co_await While([] { return OneAtATime::IsCovered(); });
  batteryParticles->Play();
  co_await Seconds(windFieldDelay);
  windField->SetActive(true);
  co_await Seconds(showTextDelay);
  PlaySound("SpinsArrive");
  // With the default delays this comes 1.3 s after the particles start. A gain of 0 shows no tip
  // and only posts the notice that the amount may have changed.
  if (spinGain != 0)
    ShowSpinGainAmount(spinGain);
  else
    UpdateSpinAmount();
  co_await Seconds(1);
  windField->SetActive(false);
}

void BatteryCollectEffect::ShowSpinGainAmount(int spins) {
  LDQSlotUIManager::Instance()->spinInfoController->ShowAddSpinTipAndNotify(spins);
}

void BatteryCollectEffect::UpdateSpinAmount() {
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnSpinAmountUpdate");
}

void WindField::OnLateUpdate() {
  // Aimed anew each frame, so the target may move while particles are under way.
  particles->SteerTo(towards->worldPosition());
}

Routine LDQBatteryGettingPopup::Flash() {
  canvasGroup->SetAlpha(1);
  Tween::Scale(batteryObject, 1, 0.3f).From(0.4f).SetEase(Ease::kOutBack);
  co_await Seconds(1);
  Tween fade = Tween::Alpha(canvasGroup->object(), 0, 0.4f);
  Tween::Scale(batteryObject, 0, 0.3f).SetEase(Ease::kInQuad);
  co_await Seconds(0.3);
  // The fade takes 0.4 s and is cut after 0.3 s, once the battery has shrunk to nothing. Left
  // running, it could still work on the alpha that the next Flash sets to 1.
  fade.Kill();
  LDQSlotUIManager& slot = *LDQSlotUIManager::Instance();
  slot.spinInfoController->StartSpinGetEffects(0, false);
  slot.FinishSpinConclusion();
  // Flash starts from OnEnabled, so the popup must be inactive again before the next win can start
  // it.
  object()->SetActive(false);
}

}  // namespace Larderlux

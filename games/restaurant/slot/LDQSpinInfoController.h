#pragma once
// All that is written around the reels: the spins and when more come, the bet, high stakes, and
// what the last spin paid. Whoever gives spins lets them fly to the bar with StartSpinGetEffects.

#include "engine/scene/tweens/Tween.h"
#include "games/restaurant/hud/ALDQUIController.h"

#include <string_view>

class Decimal;

namespace Larderlux {

class BatteryCollectEffect;

class LDQSpinInfoController : public ALDQUIController {
 public:
  // ---- spins ----
  Ref<Slider> RechargeableSpinAmountSlider;
  Ref<Label> RechargeableSpinAmountPercentTxt;
  Ref<SceneObject> Next5RechargeableSpinGetRoot, SpinAmountRoot;  // below the cap, and from it on
  Ref<Label> Next5RechargeableSpinGetTimerTxt, SpinAmountTxt;
  Ref<BatteryCollectEffect> spinGetEffects;
  Ref<SceneObject> ShieldToSpinTip;
  Ref<Label> ShieldToSpinTipTxt;

  // Of spins that are booked already. With 0 only the bar changes; `recharge` lets them start at
  // the countdown.
  void StartSpinGetEffects(int spins, bool recharge);
  void ShowAddSpinTipAndNotify(int amount);
  void UpdateSpinAmountInfo();
  void UpdateNext5RechargeableSpinGetTimerTxt();

  // ---- the bet ----
  Ref<Button> betButton;
  Ref<Label> betInfoTxt, betBannerTxt;
  Ref<SceneObject> betBanner;
  Ref<FadeGroup> betBannerCanvasGroup;
  Ref<SceneObject> HighstakesReady, HighstakesReadyTip;
  Ref<Label> HighstakesReadyTipTitleText, HighstakesReadyTipTxt;

  void OnSpinBetButtonClick();
  void UpdateSpinBetInfo();
  void CheckBetMultiplierButton();
  void TryShowHighStakesUI();
  void ShowHighstakesReady(bool show);
  void ShowHighstakesReadyTip(int betThreshold, int betOption);

  // ---- the payout ----
  Ref<Label> payoutInfoTxt;
  Ref<Particles> coinsGetEffects;

  void ShowPayoutInfo(std::string_view text);
  void HidePayoutInfo();
  void ShowCoinGetEffects(const Decimal& basePayout, const Decimal& payout);

  void OnCreated() override;
  void OnStart() override;
  void OnSpinStarted() override { UpdateSpinAmountInfo(); }
  void OnSpinEnded() override { TryShowHighStakesUI(); }
  void OnSpinAmountUpdate() override;
  void OnSpinBetUpdate() override { UpdateSpinBetInfo(); }

 private:
  Routine ShowBetBanner();
  Routine ActuralShowHighstakesReadyTip();
  void StopBannerAndTip();

  Tween payoutInfoTxtTween;
};

}  // namespace Larderlux

/*
 * Keeps the texts and bars around the reels in step with the game's state. Most updates read the
 * count of spins, the bet or the high stakes from the manager and redraw from that, so they can be
 * repeated at will. The bet banner and the high stakes tip are routines that wait between tweens;
 * a change of bet stops both before a new banner starts. The payout text has a tween of its own,
 * which showing and hiding replace in turn.
 */
#include "games/restaurant/slot/LDQSpinInfoController.h"

#include "app/NotificationCenter.h"
#include "common/AmountText.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/hud/SlotPanels.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/slot/BatteryEffects.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(LDQSpinInfoController, ALDQUIController) {
  REQUIRED(RechargeableSpinAmountSlider, RechargeableSpinAmountPercentTxt,
           Next5RechargeableSpinGetRoot, Next5RechargeableSpinGetTimerTxt, SpinAmountRoot,
           SpinAmountTxt, spinGetEffects, ShieldToSpinTip, ShieldToSpinTipTxt, betButton,
           betInfoTxt, betBanner, betBannerCanvasGroup, betBannerTxt, HighstakesReady,
           HighstakesReadyTip, HighstakesReadyTipTitleText, HighstakesReadyTipTxt, payoutInfoTxt,
           coinsGetEffects);
}

void LDQSpinInfoController::OnCreated() {
  ALDQUIController::OnCreated();
  betButton->clicked.Add(this, &LDQSpinInfoController::OnSpinBetButtonClick);
  betBannerCanvasGroup->SetAlpha(0);
  CheckBetMultiplierButton();
  // Hidden by scale and not switched off, since their tweens grow them from 0.
  for (SceneObject* const hidden : {HighstakesReady, HighstakesReadyTip, ShieldToSpinTip})
    hidden->SetScale(0);
}

void LDQSpinInfoController::OnStart() {
  UpdateNext5RechargeableSpinGetTimerTxt();
  ShowHighstakesReady(Game().IsHighStakesReady());
  // The countdown text is renewed each second, whatever else happens on the screen.
  Every(1, "countdown", {this, &LDQSpinInfoController::UpdateNext5RechargeableSpinGetTimerTxt});
  UpdateSpinBetInfo();
  UpdateSpinAmountInfo();
}

// ---- spins ----

void LDQSpinInfoController::OnSpinAmountUpdate() {
  UpdateSpinAmountInfo();
  TryShowHighStakesUI();
}

void LDQSpinInfoController::UpdateSpinAmountInfo() {
  // The cap is at least 1, which keeps the division below from dividing by zero.
  const int spins = Game().Spins(), cap = std::max(LDQManager::RechargeableSpinAmount(), 1);
  // The first spins lie beyond the battery that covers the end of the bar.
  constexpr float kCovered = 0.1f;
  const float share = static_cast<float>(spins) / static_cast<float>(cap);
  RechargeableSpinAmountSlider->SetRange(-kCovered, 1);
  // With a cap of 50, one spin gives 0.02 on a range from -0.1 to 1, about 11% along the bar and
  // so just past the covered part. No spins give -0.1, an empty bar.
  RechargeableSpinAmountSlider->SetValue(spins > 0 ? share : -kCovered);
  RechargeableSpinAmountPercentTxt->SetText(Concat(std::min(spins, cap), "/", cap));
  // Must be read before the next line switches the root on, as it detects the moment the count
  // falls below the cap.
  const bool beginsToRecharge = spins < cap && !Next5RechargeableSpinGetRoot->active();
  Next5RechargeableSpinGetRoot->SetActive(spins < cap);
  SpinAmountRoot->SetActive(spins >= cap);
  // With a cap of 50, 50 spins read "FULL", 51 read "+ 1 spin" and 60 read "+ 10 spins", while the
  // text on the bar stays at 50/50.
  SpinAmountTxt->SetText(
      spins > cap ? Concat("+ ", AmountText(spins - cap), spins - cap == 1 ? " spin" : " spins")
                  : "FULL");
  // Otherwise an old countdown could stand there for up to a second.
  if (beginsToRecharge) UpdateNext5RechargeableSpinGetTimerTxt();
}

void LDQSpinInfoController::UpdateNext5RechargeableSpinGetTimerTxt() {
  const std::string left = Game().GetRechargeableSpinTimer();  // none when spins are on their way
  Next5RechargeableSpinGetTimerTxt->SetText(left.empty() ? left : "5 spins in " + left);
}

void LDQSpinInfoController::StartSpinGetEffects(int spins, bool recharge) {
  spinGetEffects->Play(spins, recharge ? Next5RechargeableSpinGetTimerTxt->object() : nullptr);
}

void LDQSpinInfoController::ShowAddSpinTipAndNotify(int amount) {
  // The amount goes only into the text; nothing is added to the player's spins here. The
  // notification waits until the tip has grown, so that the bar changes while the tip can be seen.
  ShieldToSpinTipTxt->SetText(Format("+{0}", amount));
  Sequence(this)
      .Append(Tween::Scale(ShieldToSpinTip, 1, 0.5f).SetEase(Ease::kOutBack))
      .Call([this] {
        NotificationCenter::DefaultCenter()->PostNotification(this, "OnSpinAmountUpdate");
      })
      .Wait(0.5f)
      .Append(Tween::Scale(ShieldToSpinTip, 0, 0.5f).SetEase(Ease::kInBack));
}

// ---- the bet ----

void LDQSpinInfoController::CheckBetMultiplierButton() {
  betButton->object()->SetActive(LDQManager::player()->level() >=
                                 LDQGameEcon::Instance()->betMultiplierUnlockLevel);
}

void LDQSpinInfoController::UpdateSpinBetInfo() {
  betInfoTxt->SetText(Concat("BET X", Game().SpinBet()));
}

void LDQSpinInfoController::OnSpinBetButtonClick() {
  using Reels = LDQReelsController;
  // The bet must not change under a spin that is running or coming to its stop.
  if (Reels::spinStatus == Reels::SPIN || Reels::spinStatus == Reels::STOPING) return;
  const RestaurantHooks& hooks = RestaurantHooks::Get();
  if (hooks.currentFTUX() == LDQFTUXType::BetMultiplier) hooks.ftuxUsed.Run(true);
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, LDQManager::ON_GAME_ACTION);
  PlaySound("SpinBet");
  Game().IncreaseSpinBet();
  LDQSlotUIManager::Instance()->headChefController->HideBet();
  // Has to come before StartRoutine, since it stops all routines and would end the new banner as
  // well.
  StopBannerAndTip();
  // A bet of 1 multiplies nothing, so it gets no banner.
  if (Game().SpinBet() != 1) StartRoutine(ShowBetBanner());
  UpdateSpinBetInfo();
}

// Neither may stay behind, telling of a bet that is no more.
void LDQSpinInfoController::StopBannerAndTip() {
  StopAllRoutines();
  // Stopping a routine does not stop the tweens it has started, so these are killed too, and the
  // lines below hide by hand what was left halfway.
  Tween::KillAll(betBanner);
  Tween::KillAll(HighstakesReadyTip);
  betBannerCanvasGroup->SetAlpha(0);
  HighstakesReadyTip->SetScale(0);
}

Routine LDQSpinInfoController::ShowBetBanner() {
  betBannerTxt->SetText(Concat("ALL WINS X", Game().SpinBet()));
  Tween::Scale(betBanner, 1, 0.5f).From(0.9f);
  Tween::Alpha(betBanner, 1, 0.5f);
  // Counted from the start of the tweens above: half a second to appear, then one second at full
  // size.
  co_await Seconds(1.5);
  Tween::Scale(betBanner, 0.3f, 0.2f);
  Tween::Alpha(betBanner, 0, 0.2f);
  // Asked again because the bet may have changed during the wait.
  if (Game().SpinBet() != 1) LDQSlotUIManager::Instance()->headChefController->ShowBet();
}

void LDQSpinInfoController::TryShowHighStakesUI() {
  const LDQManager& game = Game();
  ShowHighstakesReady(game.IsHighStakesReady());
  if (game.CanShowHighstakesReadyTip)
    ShowHighstakesReadyTip(game.CurrentHighSpinThreshold, game.CurrentHighBetOption);
}

void LDQSpinInfoController::ShowHighstakesReady(bool show) {
  // A grow and a shrink must not run against each other; the new tween goes on from the scale
  // reached so far.
  Tween::KillAll(HighstakesReady);
  Tween::Scale(HighstakesReady, show ? 1.f : 0.f, 0.5f)
      .SetEase(show ? Ease::kOutBack : Ease::kInBack);
}

void LDQSpinInfoController::ShowHighstakesReadyTip(int betThreshold, int betOption) {
  // A threshold above the basic one means that high stakes were open already and now allow more.
  HighstakesReadyTipTitleText->SetText(betThreshold > LDQManager::HIGH_STAKES_THRESHOLD
                                           ? "Highstakes Increased!"
                                           : "Highstakes Ready!");
  HighstakesReadyTipTxt->SetText("BET UP TO X" + LDQGameEconHelper::GetNumberFormatInt(betOption));
  StartRoutine(ActuralShowHighstakesReadyTip());
}

Routine LDQSpinInfoController::ActuralShowHighstakesReadyTip() {
  // The last showing ended faded out. The tip is still at scale 0 here, so the reset cannot be
  // seen.
  HighstakesReadyTip->Get<FadeGroup>()->SetAlpha(1);
  Tween::Scale(HighstakesReadyTip, 1, 0.5f).SetEase(Ease::kInBack);
  co_await Seconds(1.2);
  Tween::Alpha(HighstakesReadyTip, 0, 0.5f);
  co_await Seconds(0.5);
  HighstakesReadyTip->SetScale(0);
}

// ---- the payout ----

void LDQSpinInfoController::ShowPayoutInfo(std::string_view text) {
  payoutInfoTxt->SetText(text);
  // Showing and hiding work on the same scale, so the earlier tween must go first.
  payoutInfoTxtTween.Kill();
  payoutInfoTxtTween = Tween::Scale(payoutInfoTxt->object(), 1, 0.1f).SetEase(Ease::kOutBack);
}

void LDQSpinInfoController::HidePayoutInfo() {
  payoutInfoTxtTween.Kill();
  payoutInfoTxtTween = Tween::Scale(payoutInfoTxt->object(), 0, 0.3f).SetEase(Ease::kInBack);
}

// The first two digits of the smallest win are its coins a second; larger wins pour in proportion.
void LDQSpinInfoController::ShowCoinGetEffects(const Decimal& basePayout, const Decimal& payout) {
  const std::string digits = ToText(basePayout);
  int perBase = 0;
  // Leaves before the division by basePayout below.
  if (basePayout <= 0) return;
  if (digits.size() >= 2 && !FromText(digits.substr(0, 2), perBase)) perBase = 0;
  // A base of 2500 gives 25, so a payout of 7500 pours 75 coins a second. A base with a single
  // digit leaves perBase at 0, and the rate with it.
  coinsGetEffects->rate = static_cast<float>((payout / basePayout * perBase).Round().ToDouble());
  // More than these would hide the win itself.
  constexpr float kMostCoins = 110, kLongest = 0.3f;
  // At 75 a second the limit of 0.3 s holds, about 22 coins. At 500 a second it is 110 / 500 =
  // 0.22 s, so 110 coins at most. The floor of 1 avoids dividing by a rate of 0.
  coinsGetEffects->duration = std::min(kLongest, kMostCoins / std::max(coinsGetEffects->rate, 1.f));
  coinsGetEffects->Play();
}

}  // namespace Larderlux

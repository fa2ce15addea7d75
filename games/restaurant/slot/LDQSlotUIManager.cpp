/*
 * Drives a spin from the button to the next spin. Spin() checks that one is possible, has
 * LDQManager start it and posts a notice that sets the reels running; the last reel to stop starts
 * AllReelsStopped, which shows the payout. That routine then waits twice, first until
 * OnSpinConclusion is cleared by whoever shows the payout, then until no event holds the end, each
 * time with limited patience. After a short pause AfterSpin and GoOn spin again by themselves,
 * point at the button or offer more spins.
 */
#include "games/restaurant/slot/LDQSlotUIManager.h"

#include "app/NotificationCenter.h"
#include "app/scenes/BackButtonSceneController.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Trail.h"
#include "engine/ui/touch/Input.h"
#include "events/frame/WordGameEventsController.h"
#include "events/points/GoalsManager.h"
#include "games/restaurant/LDQBehaviors.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/events/hud/LDQEventUIController.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/hud/LDQGamePlaySceneSwiper.h"
#include "games/restaurant/hud/SlotPanels.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/rivals/screens/LDQRaidScreenMain.h"
#include "games/restaurant/slot/BatteryEffects.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSpinButtonController.h"
#include "games/restaurant/slot/LDQSpinInfoController.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "games/restaurant/store/SmallPopups.h"
#include "games/restaurant/store/SpinOffers.h"
#include "ui/audio/Play.h"
#include "ui/windows/WGWindowManager.h"

namespace Larderlux {

DESCRIBE(LDQSlotUIManager, Component) {
  REQUIRED(reelsController, spinButtonController, spinInfoController, topUIController,
           headChefController, eventUIController, batteryPopup, swipePromptHand, swipePromptTrail,
           swipePromptMessage, FreeSpinButtonGroup, RechargeableSpinSliderGroup, shakeAnim);
  FUNCTIONS(OnGameAction, OnSwipeInScreenDone, OnSpinAmountUpdate);
}

// Names of timers. A pending kPause also tells Spin() that AfterSpin is still to come.
static constexpr std::string_view kPause = "pause after a spin", kHand = "hand";

static void Post(Object* sender, std::string_view notice, Json data = {}) {
  NotificationCenter::DefaultCenter()->PostNotification(sender, notice, std::move(data));
}

void LDQSlotUIManager::OnStart() {
  // Coming back from the Special scene must not lead there again, hence the check of the last
  // scene.
  if (InGuidedOpening() && LDQMetaGameBehavior::Get().LastSceneType != SceneType::Special) {
    Resources::Make("games/restaurant/hud/Loading", object());  // the machine is not for now
    // Only in the first restaurant: whoever is further was put there.
    if (Me().level() == 1) Game().RestPlayerDataOnIncompletedFTUX();
    MetaGame().LoadScene(SceneType::Special, true);
  } else {
    FinishSwipePrompt();
    NotificationCenter::DefaultCenter()->AddObserver(
        this, {"OnGameAction", "OnSwipeInScreenDone", "OnSpinAmountUpdate"});
  }
  Input::TakeKeys(this, {this, &LDQSlotUIManager::OnKey});
  GetRaidOpponent();
  // The lambda captures nothing, and has to stay so: it is gone at the end of this statement,
  // while its routine still waits for the end of the frame.
  StartRoutine([]() -> Routine {
    co_await EndOfFrame();
    if (auto* const events = WordGameEventsController::Instance()) events->OnGameSceneInit();
  }());
}

// The back key leaves the game, which would break off a spin and restart the opening.
bool LDQSlotUIManager::OnKey(const KeyPress& press) {
  // True keeps the key from going further. With a window open it is not taken here, even during a
  // spin.
  return press.key == "Back" && (Spinning() || InGuidedOpening()) &&
         !BackButtonSceneController::HasWindows()();
}

// ---- the start of a spin ----

void LDQSlotUIManager::Spin() {
  const auto* const swiper = LDQGamePlaySceneSwiper::Instance();
  if (!ReelsIdle() || (swiper && swiper->leaving())) return;
  LDQManager& game = Game();
  while (!game.AvailableSpin() && game.SpinBet() != 1) game.DecreaseSpinBet();
  // The loop above has lowered the bet until a spin is available or the bet is 1, so failing here
  // means that not even the smallest bet can be played.
  if (!game.AvailableSpin()) {
    // While the pause timer runs, GoOn will make the offer itself; a second one from here would
    // double it.
    if (!HasTimer(kPause)) OfferSpins(true);  // else the spin before is about to
    return;
  }

  // The reels are idle again before the pause is over, so a quick player gets here with the timer
  // still set. Left alone, AfterSpin would clear "spinning" in the middle of the new spin, and the
  // hand could appear during it.
  CancelTimer(kPause);
  CancelTimer(kHand);
  spinInfoController->HidePayoutInfo();
  spinning = true;
  // Comes before the notice, because the reels copy their grid from LDQManager as soon as they
  // hear it.
  game.SpinPressed();
  ++currentInterstitialSpinCounter;
  RestaurantHooks& hooks = RestaurantHooks::Get();
  if (hooks.currentFTUX() == LDQFTUXType::SlotSpin_5) hooks.ftuxUsed.Run(true);
  Post(this, "OnSpinStarted");
  PlaySound("SpinButton");
}

void LDQSlotUIManager::ReelStoped(int reel) {
  Post(this, "OnReelStopped", Json().Set("reel", reel));
  if (reel == LDQReelsController::kReels - 1) StartRoutine(AllReelsStopped());
}

// ---- its payout ----

Routine LDQSlotUIManager::AllReelsStopped() {
  Post(this, "OnAllReelsStopped");
  // Set before any payout is shown, since a popup or screen may clear it at any time from then on.
  OnSpinConclusion = true;
  // A copy, so the routine does not depend on SpinResult staying the same while it waits. Without
  // a result the payout counts as None, so the cases that read the spin are reached only when
  // there is one.
  const std::optional<LDQSpin> spin = Game().SpinResult;
  const LDQPayout payout = spin ? spin->payout : LDQPayout::None;
  switch (payout) {
    case LDQPayout::None:
    case LDQPayout::EventSymbol:
      FinishSpinConclusion();
      break;
    case LDQPayout::Attack:
    case LDQPayout::Raid:
      co_await VisitRival(payout);
      break;
    case LDQPayout::Shield:
      co_await ShowShields(spin->shieldGain, spin->spinGain);
      break;
    case LDQPayout::Spins:
      co_await ShowSpins(spin->spinGain);
      break;
    // What remains is paid in coins.
    default:
      co_await ShowCoins(payout, spin->coinGain, spin->spinBet);
  }
  OfferInterstitial();
  // A Show routine that hands over to a popup or screen returns with the flag still set; this is
  // where the spin waits for them.
  co_await AwaitOthers([](const LDQSlotUIManager& slot) { return slot.OnSpinConclusion; },
                       "payout screen");
  // Needed when patience ran out and nobody has cleared the flag.
  FinishSpinConclusion();

  CloseSpin(payout);
  Game().EndSpin();
  co_await AwaitOthers(
      [](const LDQSlotUIManager& slot) { return slot.InterruptCounterPostSpin1() > 0; }, "event");
  // Holds that outlasted the wait are dropped here, so they cannot delay the next spin.
  Game().ReleaseAllHolds();
  // Set before the notice, which makes the reels idle: should an observer spin at once, Spin()
  // finds this timer and cancels it.
  After(0.4f, kPause, {this, &LDQSlotUIManager::AfterSpin});
  Post(this, "OnSpinEnded");
}

Routine LDQSlotUIManager::ShowCoins(LDQPayout payout, Decimal gain, int bet) {
  // The number of the payout, less one, picks the variant of the sound, so the order of the coin
  // values in LDQPayout matters here.
  PlaySound("SpinWin", static_cast<int>(payout) - 1);
  const LDQLevelDef& level = LDQGameEconHelper::GetLDQLevelDef(Game().player()->level());
  spinInfoController->ShowPayoutInfo(
      LDQGameEconHelper::FormatNumberWithLimit(gain, Decimal("999999999999")));
  spinInfoController->ShowCoinGetEffects(Decimal(level.coin1Payout) * bet, gain);
  co_await Seconds(0.8);
  // Three bags stay 2.8 s in all, other coin wins 0.8 s.
  if (payout == LDQPayout::Bag3) co_await Seconds(2);
  FinishSpinConclusion();
}

Routine LDQSlotUIManager::VisitRival(LDQPayout payout) {
  const bool raid = payout == LDQPayout::Raid;
  co_await Seconds(0.1);
  PlaySound(raid ? "SpinResultRaid" : "SpinResultAttack");
  topUIController->Hide();
  spinInfoController->ShowPayoutInfo(raid ? "RAID" : "ATTACK");
  const LDQFTUXType lesson = raid ? LDQFTUXType::Raid_8 : LDQFTUXType::Attack_6;
  co_await TeachPayout(lesson);
  const SlotHooks& hooks = SlotHooks::Get();
  // When a screen opens, the flag stays set and AllReelsStopped waits for it to be cleared. When
  // none does, the caption stands for a second and the flag is cleared here.
  if (raid ? hooks.showRaidScreen() : hooks.showAttackScreen()) co_return;
  co_await Seconds(1);
  FinishSpinConclusion();
}

// Shields that find no room have become spins.
Routine LDQSlotUIManager::ShowShields(int shields, int spins) {
  co_await Seconds(0.1);
  PlaySound("SpinResultShield");
  spinInfoController->ShowPayoutInfo(Concat(shields, shields > 1 ? " SHIELDS" : " SHIELD"));
  // Taught only for a single shield; a larger gain skips the lesson.
  if (shields == 1) co_await TeachPayout(LDQFTUXType::Shield_7);
  // With a popup, both the tip about spins and the clearing of the flag are left to others.
  if (SlotHooks::Get().showShieldPopup()) co_return;
  co_await Seconds(0.8);
  if (spins > 0) spinInfoController->ShowAddSpinTipAndNotify(spins);
  FinishSpinConclusion();
}

Routine LDQSlotUIManager::ShowSpins(int spins) {
  co_await Seconds(0.1);
  PlaySound("SpinResultBattery");
  spinInfoController->ShowPayoutInfo(Concat(spins, " SPINS"));
  // Enabling the popup starts its Flash, which clears the flag after about 1.3 s. This routine
  // returns at once.
  batteryPopup->object()->SetActive(true);
}

Routine LDQSlotUIManager::AwaitOthers(bool (*waits)(const LDQSlotUIManager&), const char* what) {
  for (float waited = 0; waits(*this); waited += Time::delta()) {
    // A queued window or the raid screen starts the count afresh rather than pausing it: after 30
    // s of waiting and then a window, the full 45 s run again.
    const auto* const windows = WGWindowManager::Instance();
    if ((windows && windows->HasQueuedWindows()) || RestaurantHooks::Get().raidScreenPresent())
      waited = 0;
    if (waited > kPatience) {
      Log::Error("The spin goes on without the ", what, " that it was waiting for");
      co_return;
    }
    co_await NextFrame();
  }
}

void LDQSlotUIManager::OfferInterstitial() {
  AdsManager& ads = *AdsManager::Instance();
  if (!ads.InterstitialEnabled() || ads.rewardVideoCapReached() ||
      currentInterstitialSpinCounter < LDQGameEcon::Instance()->SpinsPerInterstitial())
    return;
  // Reset only when an ad is asked for. If the limit is 10 and the tenth spin is refused because
  // ads are off, the eleventh tries again.
  currentInterstitialSpinCounter = 0;
  AdsUIController::ShowBetweenLevels();
}

// ---- its end ----

void LDQSlotUIManager::CloseSpin(LDQPayout payout) {
  // An empty spin touches neither the goals nor the top bar.
  if (payout == LDQPayout::None) return;
  if (payout == LDQPayout::Raid) headChefController->ChangeHeadChef();
  if (auto* const goals = GoalsManager::Instance()) {
    if (payout == LDQPayout::Attack)
      goals->NotifyAttackCompleted(Game().player()->IsMostRecentAttackSuccessful());
    if (payout == LDQPayout::Raid) goals->NotifyRaidCompleted(LDQRaidScreenMain::isPerfectRaid);
    if (payout == LDQPayout::EventSymbol)
      goals->NotifyEventIconCollected(RestaurantHooks::Get().eventSymbolPoints());
  }
  // Brings back what VisitRival has hidden; after other payouts it is called as well.
  topUIController->Show();
}

// What has come in the pause may bring spins, and nothing spins behind it.
void LDQSlotUIManager::AfterSpin() {
  spinning = false;
  // Queued windows come first, and GoOn looks at the spins only after them.
  WGWindowManager::Instance()->AfterThese({this, &LDQSlotUIManager::GoOn});
}

void LDQSlotUIManager::GoOn() {
  // Asked again here, because the last spin or a window may have changed the number.
  if (!Game().AvailableSpin()) return OfferSpins(false);
  if (Game().IsAutoSpin()) {
    OnGameAction();
    Spin();
  }
  if (!LDQManager::IsGameStartFtuxFinished() && ReelsIdle())
    After(0.5f, kHand, [this] { spinButtonController->ShowFTUXHand(true, false); });
}

// The first offer that fits wins: high stakes, then the welcome bonus, then the lesson about
// running out, then the plain popup. The bonus and the lesson are kept for when the spins ran out
// by themselves, not for a press of the button.
void LDQSlotUIManager::OfferSpins(bool byButton) {
  MetaGameBehavior& windows = MetaGame();
  const LDQPlayer& player = *Game().player();
  if (Game().CurrentHighSpinThreshold >= LDQManager::HIGH_STAKES_THRESHOLD) {
    windows.ShowPanelryMonolith<LDQTripleBundlePopup>();
    return;
  }
  if (!byButton && LDQManager::IsWelcomeBonusDue()) {
    windows.ShowPanelryMonolith<WelcomeBonusPopup>();
    return;
  }
  // The lesson also waits until at least as many spins have been made as the opening has scripts.
  const bool firstTimeOut = !byButton && player.spins == 0 &&
                            player.totalSpinned >= std::ssize(LDQGameEcon::FTUXScripts()) &&
                            !player.IsCompleteFTUX(LDQFTUXType::OutOfSpins_18);
  // If the lesson cannot be shown, the plain popup takes its place.
  if (firstTimeOut && RestaurantHooks::Get().showFTUX(LDQFTUXType::OutOfSpins_18, {})) return;
  if (auto* const offer = windows.ShowPanelryMonolith<LDQOutOfSpinPopup>()) offer->Setup(byButton);
}

void LDQSlotUIManager::IncrementInterruptCounterPostSpin1(Object* owner) {
  Game().IncrementInterruptCounterPostSpin1(owner);
}

void LDQSlotUIManager::DecrementInterruptCounterPostSpin1(const Object* owner) {
  Game().DecrementInterruptCounterPostSpin1(owner);
}

int LDQSlotUIManager::InterruptCounterPostSpin1() const {
  return Game().InterruptCounterPostSpin1();
}

// ---- rivals ----

void LDQSlotUIManager::GetRaidOpponent() {
  SlotHooks::Get().pickRaidOpponent.Run();
  headChefController->ChangeHeadChef();
}

void LDQSlotUIManager::ShakeScreen() {
  // Stopped first, so that a shake still running begins again from its start.
  shakeAnim->Stop();
  shakeAnim->Play("Shake");
}

}  // namespace Larderlux

#pragma once
// The slot screen. It starts a spin, shows what the reels brought, waits for whoever has more to
// show of it, has LDQManager book it, and then spins again or offers more spins.

#include "app/KestrelSingleton.h"
#include "engine/data/Decimal.h"
#include "engine/scene/tweens/Tween.h"
#include "games/restaurant/model/LDQFTUXType.h"
#include "games/restaurant/odds/LDQSymbol.h"

namespace Larderlux {

class LDQBatteryGettingPopup;
class LDQEventUIController;
class LDQFrontUIController;
class LDQHeadChefController;
class LDQReelsController;
class LDQSpinButtonController;
class LDQSpinInfoController;

class LDQSlotUIManager : public KestrelSingleton<LDQSlotUIManager> {
 public:
  // Seconds after which a spin goes on without whoever it waits for. Time under a window or a raid
  // screen does not count.
  static constexpr float kPatience = 45;

  Ref<LDQReelsController> reelsController;
  Ref<LDQSpinButtonController> spinButtonController;
  Ref<LDQSpinInfoController> spinInfoController;
  Ref<LDQFrontUIController> topUIController;
  Ref<LDQHeadChefController> headChefController;
  Ref<LDQEventUIController> eventUIController;
  Ref<LDQBatteryGettingPopup> batteryPopup;
  Ref<SceneObject> swipePromptHand;
  Ref<Trail> swipePromptTrail;
  Ref<FadeGroup> swipePromptMessage;
  Ref<SceneObject> FreeSpinButtonGroup, RechargeableSpinSliderGroup;  // for tutorials to point at
  Ref<ClipPlayer> shakeAnim;

  // ---- a spin ----
  void Spin();  // does nothing while the reels are busy
  void ReelStoped(int reel);
  bool Spinning() const { return spinning; }  // until a moment after "OnSpinEnded"
  bool OnSpinConclusion = false;              // its payout is still being shown
  void FinishSpinConclusion() { OnSpinConclusion = false; }
  // Events hold the end of a spin while they count its points. A hold goes with its owner.
  void IncrementInterruptCounterPostSpin1(Object* owner);
  void DecrementInterruptCounterPostSpin1(const Object* owner);
  int InterruptCounterPostSpin1() const;

  // ---- rivals ----
  void GetRaidOpponent();
  void ResetRaidOpponent() { GetRaidOpponent(); }
  void ShakeScreen();

  // ---- the tutorial (SlotGuidance.cpp) ----
  bool OnFTUX = false;  // a step of this screen waits for the player
  void StartFTUX() { OnFTUX = true; }
  void FinishFTUX() { OnFTUX = false; }
  void OnSwipeInScreenDone() { TeachWhatIsNew(); }
  void TeachWhatIsNew();

  // ---- the invitation to the first restaurant (SlotGuidance.cpp) ----
  bool CanSwipeUp() const;
  void SwipePrompt();
  void FinishSwipePrompt();
  void OnGameAction();
  void OnSpinAmountUpdate() { OnGameAction(); }

  void OnStart() override;
  void OnUpdate() override;

 private:
  bool OnKey(const KeyPress& press);
  Routine AllReelsStopped();
  Routine ShowCoins(LDQPayout payout, Decimal gain, int bet);
  Routine VisitRival(LDQPayout payout);
  Routine ShowShields(int shields, int spins);
  Routine ShowSpins(int spins);
  Routine AwaitOthers(bool (*waits)(const LDQSlotUIManager&), const char* what);
  void OfferInterstitial();
  void CloseSpin(LDQPayout payout);
  void AfterSpin();
  void GoOn();
  void OfferSpins(bool byButton);

  Routine TeachPayout(LDQFTUXType step);
  void CheckBetMultiplierFTUX();
  void CheckSlotSpinFTUX();
  void CheckExtraShieldFTUX();
  void CheckIncreaseRechargeableSpinAmountFTUX();

  bool spinning = false;
  int currentInterstitialSpinCounter = 0;
  bool isOnSwipePrompt = false;
  float noActionTimer = 0;
  Tween SwipePromptTweener;
};

// The opening is not over, and there is a tutorial to lead through it.
bool InGuidedOpening();

}  // namespace Larderlux

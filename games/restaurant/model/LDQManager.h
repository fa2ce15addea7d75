#pragma once
// The heart of the slot restaurant game: the spin balance and its recharge, the bet, and one spin
// from the press to its payout. It outlives the scenes; the slot screen only shows what it says.
//
// A spin that is paid for is stored with its winnings until they are booked, so a game that is
// killed in between pays them when the slot screen next starts.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "games/restaurant/odds/BetLadder.h"
#include "games/restaurant/odds/LDQSpin.h"

#include <array>
#include <deque>

namespace Larderlux {

enum class AttackResult { DEFAULT, SUCCESS, BLOCKED };

class LDQManager : public KestrelSingleton<LDQManager>, public BetLadder {
 public:
  static constexpr std::string_view ON_GAME_ACTION = "OnGameAction",
                                    ON_SWIPE_START = "OnSwipeStart",
                                    ON_SWIPE_IN_SCREEN_DONE = "OnSwipeInScreenDone",
                                    ON_SWIPE_OUT_SCREEN_DONE = "OnSwipeOutScreenDone";
  static constexpr int HIGH_STAKES_INDEX = 3;
  static constexpr int HIGH_STAKES_THRESHOLD = spinBalanceThresholds[HIGH_STAKES_INDEX];
  static constexpr int SpinRechargePerHour = 5;
  static constexpr int NumberOfReel = 3, NumberOfRow = 5, PaylineRowIndex = 2;
  static constexpr int GameStartFtuxLength = 18;  // spins

  static LDQPlayer* player() { return LDQPlayer::Instance(); }

  // ---- spins and shields ----
  int Spins() const { return player()->spins; }
  void SetSpins(int spins);
  int ExtraSpins() const { return Spins() - RechargeableSpinAmount(); }  // Nothing calls this yet.
  // `notify` posts "OnSpinAmountUpdate". An empty source is not tracked.
  void AwardSpins(int amount, std::string_view source = {}, bool notify = true);
  void DebitSpins(int amount, bool notify = true);
  // For spins that were bought or given: these outlast a restart of the opening.
  static void GiveSpins(int amount, std::string_view source);
  int MaxShieldCount() const;
  bool CanAddShield() const { return player()->shields < MaxShieldCount(); }

  // ---- the bet ----
  int SpinBet() const { return betOptions[spinBetIndex]; }
  bool AvailableSpin() const { return Spins() >= SpinBet(); }
  void SetSpinBet(int i);  // a rung of the ladder
  void IncreaseSpinBet();  // after the highest usable one comes the lowest
  void DecreaseSpinBet();  // to the highest that the balance allows
  bool IsHighStakesReady() const;
  void CheckCanShowHighstakesReadyTip();
  bool CanShowHighstakesReadyTip = false;
  int CurrentHighSpinThreshold = 0, CurrentHighBetOption = 0;  // of the highest usable rung

  bool IsAutoSpin() const { return _isAutoSpin; }
  void SetIsAutoSpin(bool on);  // off posts "OnAutoSpinStopped"

  // ---- one spin ----
  void SpinPressed();  // when AvailableSpin
  void PrepareReelsData();
  bool AttackWillHit() const { return attackHits_.value_or(false); }  // that of the spin in play
  bool DoAttackAction();  // true: it hit. Sets the winnings
  bool RollAttackResult() const;
  void SetRaidAttackResults(const Decimal& winnings);  // with the bet multiplied in
  void EndSpin();
  bool AwardPayout();  // false when there is no spin to pay
  void RecalcSession();

  std::optional<LDQSpin> SpinResult;  // from the press to the payout
  using Reels = std::array<std::array<std::string, NumberOfRow>, NumberOfReel>;
  const Reels& ReelData() const { return reelData; }
  static std::string GetSymbolSprite(std::string_view symbol);  // empty for no symbol
  std::string GetRandomSymbol() const { return LDQSymbol::GetRandomSymbol(); }

  // ---- holds: the end of a spin waits for whoever still shows what it brought ----
  // A hold goes with its owner. Releasing one that was never taken does nothing.
  void IncrementInterruptCounterPostSpin1(Object* owner);
  void DecrementInterruptCounterPostSpin1(const Object* owner);
  int InterruptCounterPostSpin1() const;
  void ReleaseAllHolds() { holds_.clear(); }

  // ---- recharge (LDQManagerRecharge.cpp) ----
  static int RechargeableSpinAmount();
  void UpdateTimerState();
  void RechargeSpins();
  std::string GetRechargeableSpinTimer();  // "mm:ss", or empty; pays what is due first
  void UpdateSpinRechargeLPN();
  static std::string GetSpinReadyLPNTitle() { return "Larder Lux"; }
  static std::string GetSpinReadyLPNMessage();
  static std::string GetHalfSpinReadyLPNMessage();

  // ---- the opening (LDQManagerOpening.cpp) ----
  static bool IsGameStartFtuxFinished();
  void RestPlayerDataOnIncompletedFTUX();  // what was bought stays
  static bool IsWelcomeBonusDue();
  void AwardWelcomeBonus();  // once
  static void SkipFTUX();    // for the debug pages

  // ---- for the debug pages ----
  static AttackResult HackAttackResult();  // Nothing calls this yet.
  static void SetHackAttackResult(AttackResult result);
  const std::deque<std::string>& HackSlotResultLog() const { return _hackSlotResultLog; }
  void HackAddSlotResultLog(std::string line);

 private:
  void InitKestrelSingleton() override;
  static constexpr std::string_view kPendingPayout = "ldq_pending_payout";

  void OnSceneLoaded(SceneType scene);
  void GreetAtTheSlot();
  void ChangeBet(int rung);
  void FillReel(int reel, std::string payline);
  void StorePendingPayout() const;
  static void ForgetPendingPayout();
  void SettleRivalry();
  bool DrawAttack() const;
  Decimal AttackWinnings(bool hit) const;
  void PayPendingPayout();

  int spinBetIndex = 0;
  std::optional<bool> attackHits_;  // drawn with the spin
  bool _isAutoSpin = false;
  Reels reelData;
  std::vector<Ref<Object>> holds_;
  std::deque<std::string> _hackSlotResultLog;
};

inline LDQManager& Game() {
  return *LDQManager::Instance();
}

}  // namespace Larderlux

ENUM_NAMES(Larderlux::AttackResult, DEFAULT, SUCCESS, BLOCKED)

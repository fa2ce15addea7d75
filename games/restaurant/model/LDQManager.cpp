#include "games/restaurant/model/LDQManager.h"

#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/SlotsGameSessionEventTracker.h"
#include "games/restaurant/odds/LDQSlotMachine.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "net/ServerHandler.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(LDQManager, Component) {
  Function("OnPushNotificationsChanged", &LDQManager::UpdateSpinRechargeLPN);
}
static const GameManager<LDQManager> manager(kRestaurantGame, "LDQManager", 2);

static const LDQLevelDef& MyLevel() {
  return LDQGameEconHelper::GetLDQLevelDef(Me().level());
}

static LDQSlotMachine& Machine() {
  return *LDQSlotMachine::Instance();
}

static void Tell(Object* sender, std::string_view notice) {
  NotificationCenter::DefaultCenter()->PostNotification(sender, notice);
}

// ---- the slot screen comes ----

void LDQManager::InitKestrelSingleton() {
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &LDQManager::OnSceneLoaded);
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnPushNotificationsChanged");
  for (int reel = 0; reel < NumberOfReel; ++reel) FillReel(reel, GetRandomSymbol());
}

// Before the screen's own start: a payout that is still owed may be the one that ends the opening.
void LDQManager::OnSceneLoaded(SceneType scene) {
  if (scene != SceneType::Game) return;
  ReleaseAllHolds();
  SetIsAutoSpin(false);
  Me().LocalDataIntegrityCheck();
  PayPendingPayout();
  RecalcSession();
  for (int reel = 0; reel < NumberOfReel; ++reel) FillReel(reel, GetRandomSymbol());
  After(0, "greeting", [this] { GreetAtTheSlot(); });
}

void LDQManager::GreetAtTheSlot() {
  RechargeSpins();
  constexpr std::string_view kPopup = "WelcomeBonusPopup";
  if (IsWelcomeBonusDue() && Type::Find(kPopup)) MetaGame().ShowWindow(kPopup);
}

// ---- spins and shields ----

void LDQManager::SetSpins(int spins) {
  Me().spins = spins;
  UpdateTimerState();
  UpdateSpinRechargeLPN();
  Me().SaveState();
}

void LDQManager::AwardSpins(int amount, std::string_view source, bool notify) {
  RechargeSpins();  // first, or the award would take the place of what is due under the cap
  SetSpins(static_cast<int>(std::clamp<int64_t>(int64_t{Spins()} + amount, 0, 1'000'000'000)));
  if (notify) Tell(this, "OnSpinAmountUpdate");
  if (!source.empty()) Me().TrackNonCoinReward(source, {}, "Spins", ToText(amount));
  RecalcSession();
  CheckCanShowHighstakesReadyTip();
}

void LDQManager::DebitSpins(int amount, bool notify) {
  SetSpins(std::max(0, Spins() - amount));
  CanShowHighstakesReadyTip = false;
  if (notify) Tell(this, "OnSpinAmountUpdate");
}

int LDQManager::MaxShieldCount() const {
  return LDQGameEcon::Instance()->MaxShieldCount();
}

// ---- the bet ----

void LDQManager::SetSpinBet(int i) {
  spinBetIndex = std::clamp(i, 0, kRungs - 1);
}

void LDQManager::ChangeBet(int rung) {
  SetSpinBet(rung);
  RecalcSession();
  Tell(this, "OnSpinBetUpdate");
}

void LDQManager::IncreaseSpinBet() {
  ChangeBet(IsUsable(spinBetIndex + 1, Me().level(), Spins()) ? spinBetIndex + 1 : 0);
}

void LDQManager::DecreaseSpinBet() {
  ChangeBet(HighestRung(Me().level(), Spins(), SpinBet()));
}

bool LDQManager::IsHighStakesReady() const {
  return IsUsable(HIGH_STAKES_INDEX, Me().level(), Spins());
}

void LDQManager::CheckCanShowHighstakesReadyTip() {
  int best = 0;
  while (IsUsable(best + 1, Me().level(), Spins())) ++best;
  if (best < HIGH_STAKES_INDEX)
    CanShowHighstakesReadyTip = false;
  else if (CurrentHighSpinThreshold < spinBalanceThresholds[best])
    CanShowHighstakesReadyTip = true;
  CurrentHighSpinThreshold = spinBalanceThresholds[best];
  CurrentHighBetOption = betOptions[best];
}

void LDQManager::SetIsAutoSpin(bool on) {
  _isAutoSpin = on;
  if (!on) Tell(this, "OnAutoSpinStopped");
}

// ---- one spin ----

// What is built already does not count: a session aims at the price of the whole restaurant.
void LDQManager::RecalcSession() {
  Log::Warning("*****    *****    Recalcing session    *****    *****");
  Machine().CalculateSessionOutcome(SpinBet(), Spins(), Me().credits(), Me().shields, MyLevel(), 0);
}

void LDQManager::SpinPressed() {
  AwardPayout();  // of a spin that nobody ended
  const std::optional<LDQSpin>& planned = Machine().spinSeries.upcoming();
  if (!planned)
    Log::Error(
        "Somehow getSpinsRemaining is zero when the player balance is not zero. Please double "
        "check the logic if things are going fine.");
  // Gifts, videos and rivals change balances too; a session holds only for those it was rolled for.
  if (!planned || planned->spinBet != SpinBet() || planned->spinBalance != Spins() ||
      planned->coinBalance != Me().credits() || planned->shieldBalance != Me().shields ||
      planned->levelDef != &MyLevel())
    RecalcSession();

  Me().totalSpinned = std::max(Me().totalSpinned, 0);
  const LDQFTUXLevel* const scripted = LDQGameEconHelper::GetScriptedSpin(Me().totalSpinned);
  SpinResult = scripted ? Machine().getNextSpinByType(scripted->Payout) : Machine().getNextSpin();
  SettleRivalry();
  StorePendingPayout();
  DebitSpins(SpinResult->spinBet, true);
  SlotsGameSessionEventTracker::AddSpinBet(SpinResult->spinBet);
  PrepareReelsData();
  HackAddSlotResultLog(Format("{0}|{1}|{2}", SpinResult->reel1Result(), SpinResult->reel2Result(),
                              SpinResult->reel3Result()));
}

void LDQManager::PrepareReelsData() {
  if (!SpinResult) return;
  for (int reel = 0; reel < NumberOfReel; ++reel) FillReel(reel, SpinResult->ReelResult(reel));
}

// No symbol shows twice on a reel.
void LDQManager::FillReel(int reel, std::string payline) {
  std::vector<std::string_view> others(LDQSymbol::ordered().begin(), LDQSymbol::ordered().end());
  std::erase(others, payline);
  Random().Shuffle(others);
  for (int row = 0; row < NumberOfRow; ++row) reelData[reel][row] = others[row];
  reelData[reel][PaylineRowIndex] = std::move(payline);
}

std::string LDQManager::GetSymbolSprite(std::string_view symbol) {
  const bool known = std::ranges::count(LDQSymbol::ordered_WithEventSymbol, symbol) > 0;
  return known ? Concat("games/restaurant/symbols/", symbol) : std::string();
}

void LDQManager::EndSpin() {
  AwardPayout();
  if (!AvailableSpin()) SetIsAutoSpin(false);
}

static constexpr std::string_view kPrize = "spin";

bool LDQManager::AwardPayout() {
  if (!SpinResult) return false;
  const LDQSpin spin = *SpinResult;
  const Winnings::Taking prize(kPrize);
  ForgetPendingPayout();

  if (spin.coinGain > 0) {
    if (Me().credits() != spin.coinBalance)
      Log::Warning(
          "Coin balance from session precalculation doesn't match player's current coin balance.  "
          "this is expected to match.  possibly didn't call 'RecalcSession()' after gaining coins "
          "from an outside source, or player spent coins in the middle of the session.  if this "
          "is after a raid, possibly didn't call 'SetRaidResults()' before calling "
          "'AwardPayout()'");
    const bool fromRival = spin.payout == LDQPayout::Attack || spin.payout == LDQPayout::Raid;
    CurrencyController::CreditBalance(spin.coinGain,
                                      fromRival ? ToText(spin.payout) : "Not Tracked", {}, true);
    SlotsGameSessionEventTracker::AddCoins(spin.coinGain);
  }
  if (spin.shieldGain > 0)
    Me().shields = std::min(MaxShieldCount(), Me().shields + spin.shieldGain);
  if (spin.spinGain > 0) AwardSpins(spin.spinGain, {}, false);
  if (spin.coinGain > 0 || spin.shieldGain > 0 || spin.spinGain > 0 || spin.eventSymbolGain > 0)
    Me().attacksReceived = Me().raidsReceived = 0;

  ++Me().totalSpinned;
  if (!IsGameStartFtuxFinished() && Me().totalSpinned >= GameStartFtuxLength) {
    Me().CompleteFTUX(LDQFTUXType::complete_ftux_9);
    ServerHandler::SendSoon();
  }
  if (LDQSlotMachine::HackType() || Me().totalSpinned <= std::ssize(LDQGameEcon::FTUXScripts()))
    RecalcSession();
  if (spin.payout == LDQPayout::Raid) RestaurantHooks::Get().raidPaid.Run();
  SpinResult.reset();
  Me().SaveState();
  return true;
}

// The slot pays it. Where another device's save takes its place, a notice does.
void LDQManager::StorePendingPayout() const {
  Prefs::SetJson(
      kPendingPayout,
      Json().Set("payout", ToText(SpinResult->payout)).Set("shields", SpinResult->shieldGain));
  WonPrize won{
      .id = std::string(kPrize), .wonIn = "YOUR LAST SPIN", .offeredUntil = DateTime::Latest()};
  won.Add("credits", SpinResult->coinGain);
  won.Add("spins", SpinResult->spinGain);
  won.things.empty() ? Winnings::MarkHad(kPrize) : Winnings::Keep(won);
}

void LDQManager::ForgetPendingPayout() {
  Prefs::DeleteKey(kPendingPayout);
  Winnings::MarkHad(kPrize);
}

void LDQManager::PayPendingPayout() {
  if (!SpinResult && Prefs::HasKey(kPendingPayout)) {
    const Json owed = Prefs::GetJson(kPendingPayout);
    const WonPrize won = Winnings::Find(kPrize).value_or(WonPrize());
    SpinResult.emplace(SpinBet(), Spins(), Me().credits(), Me().shields, MyLevel());
    FromText(owed["payout"].Text(), SpinResult->payout);
    SpinResult->coinGain = won.AmountOf("credits");
    SpinResult->shieldGain = std::min(owed["shields"].Int(), MaxShieldCount());
    SpinResult->spinGain = won.AmountOf("spins").ToInt();
  }
  if (AwardPayout()) Tell(this, "OnSpinAmountUpdate");
}

// ---- attacks and raids ----

static AttackResult& hackAttackResult = PerWorld(AttackResult::DEFAULT);

// Before their screens play it, so that leaving these changes nothing.
void LDQManager::SettleRivalry() {
  attackHits_.reset();
  const auto rival = SlotHooks::Get().raidOpponent();
  if (SpinResult->payout == LDQPayout::Raid && rival)
    SetRaidAttackResults(rival->loot * SpinResult->spinBet);
  if (SpinResult->payout == LDQPayout::Attack)
    SetRaidAttackResults(AttackWinnings(*(attackHits_ = DrawAttack())));
}

void LDQManager::SetRaidAttackResults(const Decimal& winnings) {
  if (!SpinResult) return;
  Machine().spinSeries.AddCoins(SpinResult->SetRaidAttackResults(winnings));
  StorePendingPayout();
}

bool LDQManager::DrawAttack() const {
  const bool knowsShields = Me().IsCompleteFTUX(LDQFTUXType::Shield_7);
  const bool mustHit = Me().IsCompleteFTUX(LDQFTUXType::Attack_6) && !knowsShields;
  const bool mustMiss = knowsShields && !IsGameStartFtuxFinished();
  return mustHit || (!mustMiss && RollAttackResult());
}

Decimal LDQManager::AttackWinnings(bool hit) const {
  return Decimal(hit ? MyLevel().attackHitPayout : MyLevel().attackBlockPayout) *
         (SpinResult ? SpinResult->spinBet : SpinBet());
}

bool LDQManager::DoAttackAction() {
  // The opening's lessons decide as they come.
  const bool drawn =
      attackHits_ && IsGameStartFtuxFinished() && hackAttackResult == AttackResult::DEFAULT;
  const bool hit = drawn ? *attackHits_ : DrawAttack();
  Me().SetAttackResult(hit);
  SetRaidAttackResults(AttackWinnings(hit));
  return hit;
}

bool LDQManager::RollAttackResult() const {
  if (hackAttackResult != AttackResult::DEFAULT) return hackAttackResult == AttackResult::SUCCESS;
  const LDQFTUXLevel* const scripted = LDQGameEconHelper::GetScriptedSpin(Me().totalSpinned);
  if (scripted && scripted->Payout == LDQPayout::Attack) return scripted->AttackResult;
  const LDQGameEcon& econ = *LDQGameEcon::Instance();
  return Random().FloatFromTo(0, 100) <= (Me().ShouldUseHighAttackSuccessRate()
                                              ? econ.attackHighSuccessRate
                                              : econ.attackLowSuccessRate);
}

// ---- holds ----

void LDQManager::IncrementInterruptCounterPostSpin1(Object* owner) {
  std::erase_if(holds_, [](const Ref<Object>& hold) { return !hold; });
  holds_.emplace_back(owner);
}

void LDQManager::DecrementInterruptCounterPostSpin1(const Object* owner) {
  const auto own = std::ranges::find(holds_, owner, [](const auto& hold) { return hold.get(); });
  if (own != holds_.end()) holds_.erase(own);
}

int LDQManager::InterruptCounterPostSpin1() const {
  return static_cast<int>(
      std::ranges::count_if(holds_, [](const Ref<Object>& hold) { return !!hold; }));
}

// ---- for the debug pages ----

AttackResult LDQManager::HackAttackResult() {
  return hackAttackResult;
}

void LDQManager::SetHackAttackResult(AttackResult result) {
  hackAttackResult = result;
  Log::Error("HackAttackResult: ", NameOf(result));
}

void LDQManager::HackAddSlotResultLog(std::string line) {
  if (_hackSlotResultLog.size() == 23) _hackSlotResultLog.pop_front();
  _hackSlotResultLog.push_back(std::move(line));
}

}  // namespace Larderlux

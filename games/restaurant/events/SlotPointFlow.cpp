/*
 * Carries an event's points from the spin to the reward. Expect stores them in Prefs, and Earn or
 * CountExpected clears that note and counts them. Show holds the spin while they fly, Landed
 * offers a reward or releases the spin, and RewardClosed repeats this until no reached reward is
 * left. CatchUp, run on a timer, finishes what was interrupted. The reward window and the slot's
 * outcome table are shared by all flows, so each flow checks them before acting.
 */
#include "games/restaurant/events/SlotPointFlow.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "engine/scene/Scenes.h"
#include "events/points/PointEventHandler.h"
#include "events/points/PointEventHooks.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/events/LDQEventPointCollectionRewardPopup.h"
#include "games/restaurant/events/hud/LDQEventUIController.h"
#include "games/restaurant/model/LDQManager.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

namespace Larderlux {

static const Answer spins(kRestaurantGame, PointEventHooks::Get().spinBalance,
                          [] { return LDQPlayer::Instance()->spins; });
static const Answer table(kRestaurantGame, PointEventHooks::Get().slotOutcomeTable,
                          [] { return std::string(NameOf(LDQSpin::currentPackedResultsId())); });

// There is one such window for all events.
static Ref<LDQEventPointCollectionRewardPopup> rewardOnShow;

SlotPointFlow* SlotPointFlow::AddTo(PointEventHandler& handler, const Rules& rules) {
  auto* const flow = handler.object()->Add<SlotPointFlow>();
  flow->handler_ = &handler;
  flow->rules_ = rules;
  handler.rewardSource = rules.source;
  flow->Every(0.5f, "catch up", {flow, &SlotPointFlow::CatchUp});
  return flow;
}

// ---- points ----

static int TimesBet(int points) {
  // During a spin the bet of its result counts, otherwise the bet now chosen: 3 points at a bet of
  // 20 give 60. Without a game the bet is one. The product is made in 64 bits, so it cannot
  // overflow before Sum gets it.
  const LDQManager* const game = LDQManager::Instance();
  const int bet = !game ? 1 : game->SpinResult ? game->SpinResult->spinBet : game->SpinBet();
  return PointEventHandler::Sum(0, int64_t{points} * bet);
}

bool SlotPointFlow::Counts() const {
  return handler_->IsEventValid() && !handler_->EventCompleted() && !handler_->IsEventExpired();
}

// One note for each type of event; the event id inside it tells one run from the next.
std::string SlotPointFlow::OwedKey() const {
  return "ldq_points_owed_" + handler_->EventType();
}

void SlotPointFlow::Expect(int points) {
  if (points <= 0 || !Counts()) return;
  // The bet is multiplied in now, so the note keeps its worth if the bet is changed later.
  Prefs::SetJson(OwedKey(),
                 Json().Set("eventId", handler_->myEvent->id).Set("points", TimesBet(points)));
}

// Does not ask whether the event has expired, unlike Counts. A note from another event id, or a
// negative number, yields zero.
int SlotPointFlow::Expected() const {
  const Json owed = Prefs::GetJson(OwedKey());
  const bool counts = owed["eventId"].Int() == handler_->myEvent->id &&
                      handler_->IsCurrentEventInCycle() && !handler_->HasCollectedAllRewards();
  return counts ? std::max(owed["points"].Int(), 0) : 0;
}

int SlotPointFlow::Earn(int points) {
  // Must be read before the key is deleted. An event that expired during the spin fails Counts,
  // but its note still lets the deed count.
  const bool counts = Counts() || Expected() > 0;
  Prefs::DeleteKey(OwedKey());
  if (points <= 0 || !counts) return 0;
  Count(TimesBet(points));
  return TimesBet(points);
}

void SlotPointFlow::CountExpected() {
  // The note already includes the bet, so it goes straight to Count and not through TimesBet.
  if (const int points = Expected()) Count(points);
  Prefs::DeleteKey(OwedKey());
}

void SlotPointFlow::Count(int points) {
  handler_->AddPoints(points);
  handler_->UpdateProgressToServer();
}

// ---- showing them ----

void SlotPointFlow::Hold() {
  // Taking the hold off first leaves exactly one after repeated calls, which a single Release can
  // then undo.
  if (auto* const game = LDQManager::Instance()) {
    game->DecrementInterruptCounterPostSpin1(this);  // one is enough
    game->IncrementInterruptCounterPostSpin1(this);
  }
}

void SlotPointFlow::Release() {
  if (auto* const game = LDQManager::Instance()) game->DecrementInterruptCounterPostSpin1(this);
}

void SlotPointFlow::Show(int points, bool onlyAnimateProgressBar) {
  flyingOn_ = LDQEventUIController::Instance();
  // Without the event display nothing is held or suppressed; CatchUp offers the reward later.
  if (!flyingOn_) return;
  // Hold and suppression come before queueing, because Landed ends them and must not run first.
  Hold();
  handler_->suppressRewardCollectionPopup = true;
  flyingOn_->QueuePointGainAnimation(points, {this, &SlotPointFlow::Landed},
                                     onlyAnimateProgressBar);
}

void SlotPointFlow::Landed() {
  // Cleared first, as OfferReward refuses while it is set.
  handler_->suppressRewardCollectionPopup = false;
  if (handler_->HasReachedReward())
    OfferReward();
  else
    Release();
}

SceneObject* SlotPointFlow::OfferReward() {
  if (handler_->suppressRewardCollectionPopup || rewardOnShow || !handler_->HasReachedReward())
    return nullptr;
  rewardOnShow = MetaGame().ShowPanelryMonolith<LDQEventPointCollectionRewardPopup>();
  // With no window there will be no RewardClosed, so the spin must be let go here.
  if (!rewardOnShow) return Release(), nullptr;
  // Landed arrives with a hold and CatchUp may not; either way there is one afterwards.
  Hold();
  rewardOnShow->onClose = {this, &SlotPointFlow::RewardClosed};
  // Fixed while the window opens, so that the payment key and TakeStep mean the same step even if
  // the level moves on meanwhile.
  const int step = handler_->ProgressLevel();
  rewardOnShow->once = handler_->OnceInRun(step);
  rewardOnShow->InitReward({*handler_->GetCurrentReward()},
                           {this, [this, step] { handler_->TakeStep(step); }},
                           handler_->RewardSource());
  handler_->OfferIn(rewardOnShow->object());
  return rewardOnShow->object();
}

void SlotPointFlow::RewardClosed() {
  // Goes by way of Show, since OfferReward would refuse: the old window still exists while its
  // onClose runs. The bar moves first, then Landed offers the next reward.
  if (handler_->HasReachedReward()) return Show(handler_->PointsCollected(), true);
  Release();
  handler_->UpdateProgress();
}

// Whatever a kill, a change of scene or the end of the event has left undone.
void SlotPointFlow::CatchUp() {
  if (!Counts()) GiveOddsBack();
  // With no display left to fly on, Landed cannot come to lift the suppression.
  if (!flyingOn_) handler_->suppressRewardCollectionPopup = false;
  const LDQManager* const game = LDQManager::Instance();
  // While a spin result is present, its attack or raid may still settle the note through Earn;
  // counting it here as well would count it twice.
  if (!game || game->SpinResult || handler_->suppressRewardCollectionPopup || rewardOnShow) return;

  // Comes before the check for a reward, which these points may just have reached.
  CountExpected();
  if (!handler_->HasReachedReward()) return Release();
  const auto* const windows = WGWindowManager::Instance();
  if (LDQEventUIController::Instance() && windows && !windows->HasQueuedWindows() &&
      !MetaGame().overlaySceneShowing() && !MetaGame().IsLoadingScene())
    OfferReward();
}

// ---- odds ----

static void Swap(OutcomeTable::Id odds) {
  LDQSpin::SwapSlotOutcomeResults(odds);
  if (auto* const game = LDQManager::Instance()) game->RecalcSession();
}

void SlotPointFlow::SetOdds(OutcomeTable::Id odds) {
  odds_ = odds;
  Swap(odds);
}

// To those that another event still wants, else to the usual ones.
void SlotPointFlow::GiveOddsBack() {
  // Its own wish is cleared first, so the search below does not find it and a second call ends
  // here. If the table in use is no longer its own, another event has replaced it and it stays.
  const OutcomeTable::Id own = std::exchange(odds_, OutcomeTable::Id::Default);
  if (own == OutcomeTable::Id::Default || own != LDQSpin::currentPackedResultsId()) return;
  OutcomeTable::Id next = OutcomeTable::Id::Default;
  for (const SlotPointFlow* const other : Scenes::FindAll<SlotPointFlow>())
    if (other->odds_ != OutcomeTable::Id::Default) next = other->odds_;
  Swap(next);
}

void SlotPointFlow::FollowAverage() {
  LDQManager* const game = LDQManager::Instance();
  if (!game || !game->SpinResult || !Counts()) return;
  PointEventProgress& progress = handler_->ProgressData();
  progress.totalSpinResourceSpent =
      PointEventHandler::Sum(progress.totalSpinResourceSpent, game->SpinResult->spinBet);
  const float threshold = handler_->Econ().GetAveragePointPerSpinThreshold(handler_->PlayerTier());
  const float average = progress.AveragePointPerSpin();
  // Stores the new average and compares the old one. With a threshold of 2, going from 1.5 to 2.4
  // changes the odds, while going from 2.4 to 2.6 does not. An average equal to the threshold is
  // not ahead.
  const bool wasAhead = std::exchange(progress.prevAvgPointPerSpin, average) > threshold;
  const bool isAhead = average > threshold;

  if (isAhead != wasAhead) SetOdds(isAhead ? rules_.oddsWhenAhead : rules_.usualOdds);
  game->HackAddSlotResultLog(Format(
      isAhead == wasAhead ? "<color=#D9D9D9>=> Current AvgPtPerSpin ({0}) <=</color>"
      : isAhead ? "<color=#02EE00>=> AvgPtPerSpin ({0}) exceeded threshold '{1}' <=</color>"
                : "<color=#EE5000>=> AvgPtPerSpin ({0}) fell below threshold '{1}' <=</color>",
      average, threshold));
}

}  // namespace Larderlux

#include "games/restaurant/events/LDQMadnessEventHandlers.h"

#include "engine/scene/Type.h"
#include "events/frame/LiveEvent.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/events/SlotPointFlow.h"
#include "games/restaurant/model/LDQManager.h"

namespace Larderlux {

using Attack = LDQAttackMadnessEventHandler;
using Raid = LDQRaidMadnessEventHandler;
using Odds = OutcomeTable::Id;

static const auto describedAttack =
    Describe<Attack, AttackMadnessEventHandler>("LDQAttackMadnessEventHandler");
static const auto describedRaid =
    Describe<Raid, RaidMadnessEventHandler>("LDQRaidMadnessEventHandler");
static const LiveEvent<Attack> attacks(kRestaurantGame,
                                       {.type = Attack::ATTACK_MADNESS_EVENT_ID,
                                        .trackingName = Attack::EVENT_TRACKING_ID,
                                        .picture = "games/restaurant/events/attack",
                                        .color = "#f08a4b"});
static const LiveEvent<Raid> raids(kRestaurantGame, {.type = Raid::RAID_MADNESS_EVENT_ID,
                                                     .trackingName = Raid::EVENT_TRACKING_ID,
                                                     .picture = "games/restaurant/events/raid",
                                                     .color = "#7a63e0"});

static bool SpinWins(LDQPayout payout) {
  const LDQManager* const game = LDQManager::Instance();
  return game && game->SpinResult && game->SpinResult->payout == payout;
}

// ---- attacks ----

void Attack::OnCreated() {
  flow_ = SlotPointFlow::AddTo(*this, {"Attack Madness Event", Odds::Default, Odds::AttackMadness});
}

void Attack::Dispose() {
  AttackMadnessEventHandler::Dispose();
  flow_->GiveOddsBack();
}

void Attack::OnSpinStarted() {
  if (SpinWins(LDQPayout::Attack)) flow_->Expect(econ.pointsGainPerAttack);
}

void Attack::OnAllReelsStopped() {
  flow_->FollowAverage();
}

void Attack::OnAttackCompleted(bool) {
  const int missing = PointsRequired() - PointsCollected();
  const int points = flow_->Earn(econ.pointsGainPerAttack);
  if (points == 0) return;
  SetPointsCollectedInLevel(Sum(PointsCollectedInLevel(), points));
  UpdatePointsFlow(points, missing, false);
}

void Attack::UpdatePointsFlow(int ptsToAdd, int, bool onlyAnimateProgressBar) {
  flow_->Show(ptsToAdd, onlyAnimateProgressBar);
}

void Attack::ShowRewardCollection(Action) {
  flow_->OfferReward();
}

// ---- raids ----

void Raid::OnCreated() {
  flow_ = SlotPointFlow::AddTo(*this, {"Raid Madness Event", Odds::Default, Odds::RaidMadness});
}

void Raid::Dispose() {
  RaidMadnessEventHandler::Dispose();
  flow_->GiveOddsBack();
}

void Raid::OnSpinStarted() {
  if (SpinWins(LDQPayout::Raid)) flow_->Expect(econ.pointsGainPerRaid);
}

void Raid::OnAllReelsStopped() {
  flow_->FollowAverage();
}

void Raid::OnRaidCompleted(bool) {
  const int points = flow_->Earn(econ.pointsGainPerRaid);
  if (points == 0) return;
  SetPointsCollectedInLevel(Sum(PointsCollectedInLevel(), points));
  flow_->Show(points, false);
}

// The tally has been counted raid by raid.
void Raid::OnLevelComplete(int) {
  SetPointsCollectedInLevel(0);
  UpdateProgressToServer();
  econ.ReadTable();
}

SceneObject* Raid::ShowRewardCollection() {
  return flow_->OfferReward();
}

}  // namespace Larderlux

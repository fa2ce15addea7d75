/*
 * Connects the attack and raid events to the slot machine through a SlotPointFlow each, made in
 * OnCreated and needed by everything after it. When a spin starts that wins an attack or raid, its
 * points are noted as expected; when the deed is completed they are earned, added to the level's
 * tally and shown flying to the bar. Rewards are offered by the flow as well.
 */
#include "games/restaurant/events/LDQMadnessEventHandlers.h"

#include "engine/scene/Type.h"
#include "events/frame/LiveEvent.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/model/LDQManager.h"

namespace Larderlux {

DESCRIBE(LDQAttackMadnessEventHandler, AttackMadnessEventHandler) {}
DESCRIBE(LDQRaidMadnessEventHandler, RaidMadnessEventHandler) {}
static const LiveEvent<LDQAttackMadnessEventHandler> attacks(
    kRestaurantGame, {.type = LDQAttackMadnessEventHandler::ATTACK_MADNESS_EVENT_ID,
                      .trackingName = LDQAttackMadnessEventHandler::EVENT_TRACKING_ID,
                      .picture = "games/restaurant/events/attack",
                      .color = "#f08a4b"});
static const LiveEvent<LDQRaidMadnessEventHandler> raids(
    kRestaurantGame, {.type = LDQRaidMadnessEventHandler::RAID_MADNESS_EVENT_ID,
                      .trackingName = LDQRaidMadnessEventHandler::EVENT_TRACKING_ID,
                      .picture = "games/restaurant/events/raid",
                      .color = "#7a63e0"});

// False as long as there is no game or no spin result.
static bool SpinWins(LDQPayout payout) {
  const LDQManager* const game = LDQManager::Instance();
  return game && game->SpinResult && game->SpinResult->payout == payout;
}

// ---- attacks ----

void LDQAttackMadnessEventHandler::OnCreated() {
  // The source for tracking, then the usual odds, then those for a player who is ahead of the
  // expected pace.
  flow_ = SlotPointFlow::AddTo(
      *this, {"Attack Madness Event", OutcomeTable::Id::Default, OutcomeTable::Id::AttackMadness});
}

void LDQAttackMadnessEventHandler::OnSpinStarted() {
  if (SpinWins(LDQPayout::Attack)) flow_->Expect(econ.pointsGainPerAttack);
}

void LDQAttackMadnessEventHandler::OnAttackCompleted(bool) {
  // Taken before Earn, which adds to the handler's points.
  const int missing = PointsRequired() - PointsCollected();
  // Comes back already multiplied by the bet: 2 points at a bet of 5 give 10. Zero means the deed
  // does not count, and then neither tally nor bar is touched.
  const int points = flow_->Earn(econ.pointsGainPerAttack);
  if (points == 0) return;
  SetPointsCollectedInLevel(Sum(PointsCollectedInLevel(), points));
  UpdatePointsFlow(points, missing, false);
}

// The limit is ignored; the full gain is shown.
void LDQAttackMadnessEventHandler::UpdatePointsFlow(int ptsToAdd, int,
                                                    bool onlyAnimateProgressBar) {
  flow_->Show(ptsToAdd, onlyAnimateProgressBar);
}

// The action is not used, as the flow sets its own step for when the reward window closes.
void LDQAttackMadnessEventHandler::ShowRewardCollection(Action) {
  flow_->OfferReward();
}

// ---- raids ----

void LDQRaidMadnessEventHandler::OnCreated() {
  flow_ = SlotPointFlow::AddTo(
      *this, {"Raid Madness Event", OutcomeTable::Id::Default, OutcomeTable::Id::RaidMadness});
}

void LDQRaidMadnessEventHandler::OnSpinStarted() {
  if (SpinWins(LDQPayout::Raid)) flow_->Expect(econ.pointsGainPerRaid);
}

void LDQRaidMadnessEventHandler::OnRaidCompleted(bool) {
  const int points = flow_->Earn(econ.pointsGainPerRaid);
  if (points == 0) return;
  SetPointsCollectedInLevel(Sum(PointsCollectedInLevel(), points));
  flow_->Show(points, false);
}

// The tally has been counted raid by raid.
void LDQRaidMadnessEventHandler::OnLevelComplete(int) {
  // Cleared before the upload, so that the upload runs with the tally already at zero.
  SetPointsCollectedInLevel(0);
  UpdateProgressToServer();
  econ.ReadTable();
}

// Null if points are still flying, another reward is on show or none has been reached.
SceneObject* LDQRaidMadnessEventHandler::ShowRewardCollection() {
  return flow_->OfferReward();
}

}  // namespace Larderlux

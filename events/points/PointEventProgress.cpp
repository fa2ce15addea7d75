/*
 * Saves and restores the climb, and derives the average of points per unit bet. The reward ahead
 * has its own coding, which checks what it reads and drops anything damaged.
 */
#include "events/points/PointEventProgress.h"

DESCRIBE(PointEventProgress) {
  Field("eventId", &PointEventProgress::eventId).Mark("run");
  FIELDS(eventTimestamp, playerTierAtEventStart);
  Field("rewardProgressLevel", &PointEventProgress::rewardProgressLevel).Mark("least", "0");
  Field("pointsCollected", &PointEventProgress::pointsCollected).Mark("least", "0");
  FIELDS(currentRewardData);
  Field("totalPointsCollected", &PointEventProgress::totalPointsCollected).Mark("least", "0");
  Field("totalSpinResourceSpent", &PointEventProgress::totalSpinResourceSpent).Mark("least", "0");
  FIELDS(prevAvgPointPerSpin, hasSeenPopup);
}

float PointEventProgress::AveragePointPerSpin() const {
  // 30 points for bets of 120 give 0.25; the casts keep the fraction, and the test avoids a
  // division by zero.
  return totalSpinResourceSpent > 0
             ? static_cast<float>(totalPointsCollected) / static_cast<float>(totalSpinResourceSpent)
             : 0;
}

bool KeptEventReward::Decode(const Json& saved, TemplateModel) {
  const LDQEventRewardData reward{static_cast<LDQEventRewardType>(saved["rewardType"].Int()),
                                  saved["rewardQty"].Decimal(-1), saved["pointsReq"].Int(),
                                  saved["metaData"]};
  // Cleared first, so that a failed read doesn't leave the earlier reward in place.
  reset();
  if (reward.rewardType > LDQEventRewardType::None &&
      reward.rewardType <= LDQEventRewardType::Food && reward.rewardQty >= 0 &&
      reward.pointsReq > 0)
    *this = reward;
  return has_value();
}

Json KeptEventReward::Encode(TemplateModel) const {
  // No reward is written as an empty value. The keys below must match those in Decode.
  if (!has_value()) return {};
  return Json()
      .Set("rewardType", static_cast<int>((*this)->rewardType))
      .Set("pointsReq", (*this)->pointsReq)
      .Set("rewardQty", (*this)->rewardQty)
      .Set("metaData", (*this)->metaData);
}

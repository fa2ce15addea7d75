#include "events/points/PointEventProgress.h"

#include <algorithm>

float PointEventProgress::AveragePointPerSpin() const {
  return totalSpinResourceSpent > 0
             ? static_cast<float>(totalPointsCollected) / static_cast<float>(totalSpinResourceSpent)
             : 0;
}

// None when it is damaged: it is then taken from the table again.
static std::optional<LDQEventRewardData> ReadReward(const Json& saved) {
  const LDQEventRewardData reward{static_cast<LDQEventRewardType>(saved["rewardType"].Int()),
                                  saved["rewardQty"].Decimal(-1), saved["pointsReq"].Int(),
                                  saved["metaData"]};
  if (reward.rewardType <= LDQEventRewardType::None ||
      reward.rewardType > LDQEventRewardType::Food || reward.rewardQty < 0 || reward.pointsReq <= 0)
    return {};
  return reward;
}

static Json WriteReward(const LDQEventRewardData& reward) {
  return Json()
      .Set("rewardType", static_cast<int>(reward.rewardType))
      .Set("pointsReq", reward.pointsReq)
      .Set("rewardQty", reward.rewardQty)
      .Set("metaData", reward.metaData);
}

void PointEventProgress::LoadFromJSON() {
  if (const Json saved = ReadKey(key_); saved.IsObject()) Read(saved);
}

void PointEventProgress::Read(const Json& saved) {
  const auto count = [&](std::string_view name) { return std::max(0, saved[name].Int()); };
  eventId = saved["eventId"].Int();
  eventTimestamp = saved["eventTimestamp"].Int();
  playerTierAtEventStart = saved["playerTierAtEventStart"].Int(playerTierAtEventStart);
  rewardProgressLevel = count("rewardProgressLevel");
  pointsCollected = count("pointsCollected");
  currentRewardData = ReadReward(saved["currentRewardData"]);
  totalPointsCollected = count("totalPointsCollected");
  totalSpinResourceSpent = count("totalSpinResourceSpent");
  prevAvgPointPerSpin = static_cast<float>(saved["prevAvgPointPerSpin"].Double());
  hasSeenPopup = saved["hasSeenPopup"].Bool();
}

Json PointEventProgress::Write() const {
  return Json()
      .Set("eventId", eventId)
      .Set("eventTimestamp", eventTimestamp)
      .Set("playerTierAtEventStart", playerTierAtEventStart)
      .Set("rewardProgressLevel", rewardProgressLevel)
      .Set("pointsCollected", pointsCollected)
      .Set("currentRewardData", currentRewardData ? WriteReward(*currentRewardData) : Json())
      .Set("totalPointsCollected", totalPointsCollected)
      .Set("totalSpinResourceSpent", totalSpinResourceSpent)
      .Set("prevAvgPointPerSpin", prevAvgPointPerSpin)
      .Set("hasSeenPopup", hasSeenPopup);
}

#pragma once
// How far the player has climbed the ladder of one run of an event, as it is saved.

#include "events/frame/EventProgression.h"
#include "events/frame/kit/EventReward.h"

#include <optional>

class PointEventProgress : public EventProgression {
 public:
  int eventId = 0;
  int eventTimestamp = 0;
  int playerTierAtEventStart = 1;
  int rewardProgressLevel = 0;  // rewards collected
  int pointsCollected = 0;      // towards the next
  // Kept from when it was first asked for, so that its amount does not change on the way to it.
  std::optional<LDQEventRewardData> currentRewardData;
  int totalPointsCollected = 0;
  int totalSpinResourceSpent = 0;  // the sum of all bets
  float prevAvgPointPerSpin = 0;
  bool hasSeenPopup = false;

  float AveragePointPerSpin() const;  // 0 before the first spin

  void LoadFromJSON() override;
  void SaveToJSON() override { WriteKey(key_, Write()); }
  void Delete() override { DeleteKey(key_); }

 protected:
  explicit PointEventProgress(std::string_view key) : key_(key) {}
  virtual void Read(const Json& saved);
  virtual Json Write() const;

 private:
  std::string_view key_;
};

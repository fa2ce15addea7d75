#pragma once
// How far the player has climbed the ladder of one run of an event, as it is saved.

#include "app/player/EventProgression.h"
#include "events/frame/kit/EventReward.h"

#include <optional>

// A damaged one is none: it is then taken from the table again.
class KeptEventReward : public EncodableModel, public std::optional<LDQEventRewardData> {
 public:
  using optional::operator=;
  Json Encode(TemplateModel destination = TemplateModel::Server) const override;
  bool Decode(const Json& saved, TemplateModel source = TemplateModel::Server) override;
};

class PointEventProgress : public EventProgression {
 public:
  int eventId = 0;
  int eventTimestamp = 0;
  int playerTierAtEventStart = 1;
  int rewardProgressLevel = 0;  // rewards collected
  int pointsCollected = 0;      // towards the next
  // Kept from when it was first asked for, so that its amount does not change on the way to it.
  KeptEventReward currentRewardData;
  int totalPointsCollected = 0;
  int totalSpinResourceSpent = 0;  // the sum of all bets
  float prevAvgPointPerSpin = 0;
  bool hasSeenPopup = false;

  float AveragePointPerSpin() const;  // 0 before the first spin

  std::string_view Key() const override { return key_; }

 protected:
  explicit PointEventProgress(std::string_view key) : key_(key) {}

 private:
  std::string_view key_;
};

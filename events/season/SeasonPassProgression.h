#pragma once
// What the player has of one season: where it began, the plus pass, and the rewards claimed.

#include "app/player/EventProgression.h"

#include <vector>

struct SeasonPassProgression : EventProgression {
  static constexpr std::string_view SeasonPassPrefKey = "SEASON_PASS_PROGRESSION";

  int currentEventId = 0;
  int initLevel = 0;    // the player's, when the season began
  int currentTier = 0;  // as last computed
  bool hasPass = false;
  std::vector<int> freeAwardsCollected, passAwardsCollected;  // tiers

  void InitEvent(int eventId, int playerLevel);
  int CurrentChestTier() const;  // the band of the next tier
  bool IsCollected(int tier, bool pass) const;
  void Collect(int tier, bool pass);  // each counts once; what is no tier, never

  // The claims of one side as the server keeps them: a bit for each tier.
  int64_t EncodeProgression(bool pass) const;
  void DecodeProgression(bool pass, std::string_view progression);  // adds to those known here

  std::string_view Key() const override { return SeasonPassPrefKey; }
  void LoadFromJSON() override;
};

#pragma once
// The player's record of one run of Forest Frenzy: shovels, trees, and whether the reward is paid.
// Each change is stored at once.

#include "engine/scene/World.h"
#include "features/forestmap/Map.h"

class GameEventV2;

class ZirovoVuvovoEventProgress {
 public:
  static constexpr std::string_view PREFKEY_EVENT_ID = "ffe_id", PREFKEY_CURRENCY = "ffe_c",
                                    PREFKEY_FOREST_MAPDATA = "ffe_map",
                                    PREFKEY_REWARDED = "ffe_rwd";
  static constexpr int currentForestID = 1;

  static void Init(const GameEventV2& event) { LoadFromLocal(event); }

  static int AccumulatedCurrency();
  static void AddCurrency(int amount);
  static void DeductCurrency(int amount) { AddCurrency(-amount); }  // never below 0
  static std::string Prize();  // its id, as it is had once on all his devices
  static bool HasRewarded();
  static void SetHasRewarded();

  static inline ForestMap::Map& forestMapData = PerWorld();
  static std::string forestMapDataJson();
  static void UpdateForestMapData();  // stores it

 private:
  static void LoadFromLocal(const GameEventV2& event);  // another run begins afresh
};

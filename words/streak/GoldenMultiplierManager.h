#pragma once
// Lets the player buy a multiplier for the golden apples of word streaks. While it is available, a
// level pays them all at its end instead of word by word. No game supports it so far.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"

#include <map>
#include <memory>
#include <string_view>

class GameLevel;

class GoldenMultiplierManager : public KestrelSingleton<GoldenMultiplierManager> {
 public:
  static constexpr std::string_view MULTI_UPDATED = "OnGoldenMultiplierUpdate";
  static constexpr int STREAK_TOOLIP = 50;  // apples of a level that invite to buy

  static bool IsAvaialable();  // everyone who pays streak apples asks this first
  static bool InThisGame();    // the same while a scene is built and nothing in it lives yet

  float GetCurrentGoldenMultiplier() const { return GetTotalMultipliers(); }
  float GetCurrentBaseMultiplier() const;  // the one bought
  float GetCurrentBonusFromSubs() const;
  float GetCurrentBonusFromDifficulty() const;
  float GetTotalMultipliers() const;
  int GetCurrentLevelCompleteBonus() const { return currentLevelCompleteBonus; }
  float GetMultiplierIncrement() const;
  bool IsMaxGoldedMultiplier() const;
  float GetNextCost();

  bool PurchaseMultiplier();                         // false when the player has too few apples
  void CurrentLevelWordStreaked(int currentStreak);  // apples so far
  void PopulateMultiplierCosts();

 private:
  void InitKestrelSingleton() override;
  void OnSceneLoaded(SceneType type);
  void OnLevelLoaded(const std::shared_ptr<GameLevel>& level);
  void OnLevelComplete(const std::shared_ptr<GameLevel>& level);

  int currentLevelCompleteBonus = 0;
  bool hasShownTooltipThisLevel = false;
  std::map<int, float> multiplierCosts;  // by multiplier, in tenths
};

#pragma once
// The trivia game's answers about its store's bonus labels, and to the debug panel.

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"

class QZRGameplayBehavior : public GameplayBehavior {
 public:
  bool SupportAdvancedPlayerPopup() const override { return false; }
  // In steps of 5 %.
  Decimal CalculateStoreBonusPercent(const Decimal& credits, float salePrice, int) const override;
};

class QZRHackBehavior : public HackBehavior {
 public:
  std::string_view GetGameSpecificDebugOptions() const override { return "DebugOptions_QZR"; }
  void AppendGameLevelInfo(std::string& text) const override;
  void AppendCategoriesInfo(std::string& text) const override;
};

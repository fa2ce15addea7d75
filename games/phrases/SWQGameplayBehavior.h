#pragma once
// The phrase game's answers about its levels, and to the debug panel.

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"

class SWQGameplayBehavior : public GameplayBehavior {
 public:
  bool SupportAdvancedPlayerPopup() const override { return false; }
};

class SWQHackBehavior : public HackBehavior {
 public:
  void Hack_CompleteLevelBehavior() override;
  void Hack_CompleteChapterBehavior() override;
  void Hack_RestartLevel() override;
  std::string_view GetGameSpecificDebugOptions() const override { return "DebugOptions_SWQ"; }
  void AppendGameLevelInfo(std::string& text) const override;
};

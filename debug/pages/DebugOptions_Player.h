#pragma once
// The page of the player's balances, level and bucket, and of the reset. Features hear of its
// changes through the steps here; the games' home pages set the level through it.

#include "app/Steps.h"
#include "debug/panel/DebugPage.h"

class DebugOptions_Player : public BrannochDebugOptionsParent<DebugOptions_Player> {
 public:
  struct Hooks {
    Steps<int> levelsAdded;  // by the steps, not by "Set Level"
    Steps<> bucketChanged;
    Question<void, int> creditApples{"DebugOptions_Player.creditApples"};
    Steps<int> applesChanged;
    Question<bool> completeExtraWordsGoal{"DebugOptions_Player.completeExtraWordsGoal"};
    Steps<> willReset;
  };
  static inline Lasting<Hooks> hooks;

  // At least 1. A lower one, too, outlives the next synchronisation.
  static void SetPlayerLevel(int level);
  static void ResetPlayer();                           // ends the program
  static bool CreditsHackAvailable() { return true; }  // Nothing calls this yet.

 protected:
  void List(DebugRows& rows) override;
};

#pragma once
// How each goal looks in the window and the flyout.

#include "engine/ui/Sprites.h"
#include "features/goals/ChallengeTask.h"

struct PerChallengeInfo {
  ChallengeType cType;
  std::string_view displayNameLocKey, displayName;
  std::string_view image;
  bool usesButton = false;  // its row leads to where it is done

  std::string name() const;  // in the player's language
  SpriteRef picture() const;
};

struct WGChallengeDefinition {
  static const PerChallengeInfo* getInfoForType(ChallengeType type);  // none for an unknown one
};

#pragma once
// Offers players who know such games to skip the first levels. The first steps of the game show it
// once, and do the skipping.

#include "app/Steps.h"
#include "engine/scene/Component.h"

class Button;

class WGAdvancedPlayerPopup : public Component {
 public:
  Ref<Button> CloseBtn, SkipBtn, DeclineBtn;

  static Question<int>& AdvancedPlayerLevelSkip();  // the level to go to
  static Steps<int>& SkipToLevel();

  void SkipLevels();
  void Close();

  void OnStart() override;
};

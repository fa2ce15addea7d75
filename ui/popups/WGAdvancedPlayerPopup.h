#pragma once
// Offers players who know such games to skip the first levels. The first steps of the game show it
// once, and do the skipping.

#include "app/Steps.h"
#include "ui/windows/Popup.h"

class WGAdvancedPlayerPopup : public Popup {
 public:
  Ref<Button> CloseBtn, SkipBtn, DeclineBtn;

  // the level to go to
  static inline Lasting<Question<int>> AdvancedPlayerLevelSkip{
      "WGAdvancedPlayerPopup.AdvancedPlayerLevelSkip"};
  static inline Lasting<Steps<int>> SkipToLevel;

  void SkipLevels();

  void OnStart() override;
};

#pragma once
// The ways into the library: its place in the lobby's dock, and its entries in the feature menu.

#include "ui/stage/WGUnlockableUIElement.h"

class WGFeatureMenu;

class UnlockableUILibrary : public WGUnlockableUIElement {
 protected:
  bool FeatureLocked() const override;
  int UnlockLevel() const override;
  void OnClickUnlocked() override;
};

struct LibraryMenuItems {
  static void SetupBookRewards(WGFeatureMenu& menu);  // the usual one
  // Nothing calls this yet. For a game whose menu should point at books on offer that the player
  // lacks.
  static void SetupLibrary(WGFeatureMenu& menu);
};

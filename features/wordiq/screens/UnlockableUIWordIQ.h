#pragma once
// The ways to the Word IQ: the score below the lobby's motto, and an entry for the feature menu.

#include "ui/stage/WGUnlockableUIElement.h"

class WGFeatureMenu;

class UnlockableUIWordIQ : public WGUnlockableUIElement {
 public:
  Ref<Label> wordIQText;
  Ref<Button> infoButton;

  void OnStart() override;

 protected:
  bool FeatureHidden() const override;
  void UpdateButton() override;
  void OnClickUnlocked() override;
};

// Nothing uses this yet. For a game whose menu should lead there; the usual menu does not.
struct WordIQMenuItems {
  static void SetupWordIQ(WGFeatureMenu& menu);
  static void OnClickWordIQ(WGFeatureMenu& menu);
};

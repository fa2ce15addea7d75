/*
 * Declares the dock's button for the packs: the base class runs it, and these overrides supply
 * level, visibility, badge and click.
 */
#pragma once
// The category packs in the lobby's dock.

#include "ui/stage/WGUnlockableUIElement.h"

class UnlockableUICategories : public WGUnlockableUIElement {
 public:
  EntryState State() const override;

 protected:
  bool FeatureHidden() const override;
  int UnlockLevel() const override;
  void OnClickUnlocked() override;
  void SetNewState(UiLockedState state) override;

 private:
  void AnnounceOnce();
};

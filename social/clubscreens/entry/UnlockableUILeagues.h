#pragma once
// When the clubs' entry of the lobby is hidden, locked or open; its taps are the
// LeaguesEntryButton's. In the quiz games its padlock springs open once, in the spotlight, at the
// first start after the clubs were unlocked.

#include "ui/stage/WGUnlockableUIElement.h"

class UnlockableUILeagues : public WGUnlockableUIElement {
 public:
  Ref<SceneObject> exclamationPoint;  // holds what calls for a tap; off while the clubs are locked

  EntryState State() const override;
  void OnCreated() override;

 protected:
  bool FeatureHidden() const override;
  int UnlockLevel() const override;
  void UpdateButton() override;
  void OnClickLocked() override;

 private:
  bool OwesUnlocking() const;
  bool KeepsPadlock() const;
  void OnGameUIReady();
  Routine ShowUnlocking();
  void ShowPadlock(bool shown);

  bool unlocking_ = false;
};

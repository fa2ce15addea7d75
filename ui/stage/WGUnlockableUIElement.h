#pragma once
// An entry of the lobby that is hidden, locked or open as the player advances, and that has more to
// do than an EntrySource: rules of its own, taps, a change of its state. A feature derives from it
// and overrides what differs. The look is that of the StageEntry beside it, the checks come from
// their StagePlace.

#include "engine/ui/touch/Pointer.h"
#include "ui/stage/StageEntry.h"

class WGUnlockableUIElement : public EntrySource, public PressHandler {
 public:
  enum class UiLockedState { None, Hidden, Locked, Unlocked };

  Ref<Button> buttonToLock;  // none: that of this object

  void CheckHiddenOrLocked();
  UiLockedState myLastUiState() const { return myLastUiState_; }

  // Override it to add a badge, a note or progress.
  EntryState State() const override;
  void Check() final { CheckHiddenOrLocked(); }

  void OnEnabled() override;
  void OnStart() override;
  void OnPointerDown(const Pointer&) override { CheckHiddenOrLocked(); }

 protected:
  virtual bool FeatureHidden() const { return false; }
  virtual bool FeatureLocked() const;
  virtual int UnlockLevel() const { return 0; }
  virtual std::string ToolTipText() const;
  void OnClickLocked() override { PlaceToolTip(); }
  virtual void OnClickUnlocked() {}
  virtual void SetNewState(UiLockedState) {}  // once for each change
  virtual void UpdateButton() {}              // before each check

  void PlaceToolTip();
  StageEntry* entry() const { return Get<StageEntry>(); }
  SceneObject* lockImage() const;  // the padlock

 private:
  void OnPreClickCheck();

  UiLockedState myLastUiState_ = UiLockedState::None;
};

// Nothing uses this yet. One whose levels stand in its template.
class WGUnlockableUIElementByLevel : public WGUnlockableUIElement {
 public:
  int unlockLevel = 0;
  int unhideLevel = 0;

 protected:
  bool FeatureHidden() const override;
  bool FeatureLocked() const override;
  int UnlockLevel() const override { return unlockLevel; }
};

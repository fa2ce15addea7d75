/*
 * Keeps a button in step with whether its feature is hidden, locked or open. The place's checks, a
 * finger going down and a click all lead to CheckHiddenOrLocked(), which compares with
 * myLastUiState_ and acts only on a change. Derived classes supply the rules and hear of changes
 * through SetNewState().
 */
#include "ui/stage/WGUnlockableUIElement.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

#include <utility>

using enum WGUnlockableUIElement::UiLockedState;
DESCRIBE(WGUnlockableUIElement, EntrySource) {
  FIELDS(buttonToLock);
}
DESCRIBE(WGUnlockableUIElementByLevel, WGUnlockableUIElement) {
  FIELDS(unlockLevel, unhideLevel);
}

void WGUnlockableUIElement::OnEnabled() {
  if (!buttonToLock) buttonToLock = Get<Button>();
  // None differs from any result, so the check below sets the button and calls SetNewState() again
  // after each enabling.
  myLastUiState_ = None;
  CheckHiddenOrLocked();
}

void WGUnlockableUIElement::OnStart() {
  if (!buttonToLock) {
    Log::Error("make sure ", name(), " has a button for the WGUnlockableUIElement to work with");
    return SetEnabled(false);
  }
  buttonToLock->clicked.Add(this, &WGUnlockableUIElement::OnPreClickCheck);
  CheckHiddenOrLocked();
}

// ---- its state ----

bool WGUnlockableUIElement::FeatureLocked() const {
  return App::Player()->level() < UnlockLevel();
}

EntryState WGUnlockableUIElement::State() const {
  // Passes the lock on explicitly, so StageEntry follows an overridden FeatureLocked() instead of
  // comparing levels itself.
  return {.hidden = FeatureHidden(), .unlockLevel = UnlockLevel(), .locked = FeatureLocked()};
}

void WGUnlockableUIElement::CheckHiddenOrLocked() {
  if (!buttonToLock) return;
  UpdateButton();
  // Hidden wins over locked.
  const UiLockedState state = FeatureHidden() ? Hidden : FeatureLocked() ? Locked : Unlocked;
  // The new state is stored before SetNewState() runs, so an override already reads it from
  // myLastUiState().
  if (std::exchange(myLastUiState_, state) == state) return;
  buttonToLock->SetInteractable(state == Unlocked);
  SetNewState(state);
}

// ---- taps ----

void WGUnlockableUIElement::OnPreClickCheck() {
  // Checked again at the click, as things may have changed since the last check.
  CheckHiddenOrLocked();
  if (myLastUiState_ == Unlocked) OnClickUnlocked();
}

std::string WGUnlockableUIElement::ToolTipText() const {
  return StageEntry::UnlockText(UnlockLevel());
}

void WGUnlockableUIElement::PlaceToolTip() {
  if (entry()) entry()->ShowToolTip(ToolTipText());
}

SceneObject* WGUnlockableUIElement::lockImage() const {
  return entry() ? entry()->lock->object()->Find("Padlock") : nullptr;
}

// ---- by the levels of the template ----

bool WGUnlockableUIElementByLevel::FeatureHidden() const {
  return MetaGame().PlayerLevel() < unhideLevel;
}

bool WGUnlockableUIElementByLevel::FeatureLocked() const {
  return MetaGame().PlayerLevel() < unlockLevel;
}

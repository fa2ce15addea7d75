/*
 * Runs a tutorial from opening to closing around one highlighted button. OnEnabled blocks paid
 * hints, and OnStart registers the popup, listens for the used hint, lets SetupButton choose the
 * target and lifts it above the dimmed screen. A routine then keeps button and marker in place.
 * The used hint closes the window; OnDisabled removes the overlay, and OnDestroyed lifts the block
 * and refreshes the button. Derived popups replace the choice of button and the tap.
 */
#include "words/hints/tutorials/WGHintButtonDemoPopup.h"

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/board/WordRegion.h"
#include "words/hints/HintFeatureManager.h"
#include "words/hints/HintHooks.h"
#include "words/hints/WGHintButton.h"

#include <set>

DESCRIBE(WGHintButtonDemoPopup, Component) {
  REQUIRED(Transform_UseHint);
  FUNCTIONS(OnKeyBoardPress);
}

// ---- which ones are showing ----

static std::set<std::type_index>& showing = PerWorld();

bool WGHintButtonDemoPopup::IsShowingByType(std::type_index type) {
  return showing.contains(type);
}

void WGHintButtonDemoPopup::MarkShowing() {
  // typeid of the object gives the derived class, so each kind of tutorial is entered under its
  // own type and IsShowing here does not answer for derived popups.
  showing.insert(typeid(*this));
}

bool WGHintButtonDemoPopup::IsShowing() {
  return IsShowingByType(typeid(WGHintButtonDemoPopup));
}

bool WGHintButtonDemoPopup::CheckAvailable() {
  const MetaGameBehavior& game = MetaGame();
  return game.InNormalGameMode() && game.PlayerLevel() == game.HintTutorialLevel() &&
         !Prefs::HasUsedHint();
}

// ---- open ----

void WGHintButtonDemoPopup::OnEnabled() {
  // Hidden until FollowHome knows where it belongs.
  Transform_UseHint->SetActive(false);
  WordRegion* const board = WordRegion::instance();
  if (board && Gameplay().DemoPopupEnabled()) board->OnHintDemoEnable();
}

void WGHintButtonDemoPopup::OnStart() {
  // Comes before SetupButton, so that the button's display is refreshed while the tutorial already
  // counts as showing.
  MarkShowing();
  if (WordRegion* const board = WordRegion::instance())
    board->addOnHintedUsedAction(this, &WGHintButtonDemoPopup::OnHintUsed);
  SetupButton();
  auto* const overlay = GameMaskOverlay::Instance();
  // With nothing to point at, the tutorial closes at once and does not leave the player before a
  // window without a way on.
  if (!overlay || !targetButtonObject) return OnClick_UseHint();
  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  overlay->SetOptions(Color{0, 0, 0, 0.75f}, 0.25f, 0.15f);
  overlay->ShowOverlay({targetButtonObject, Transform_UseHint});
  StartRoutine(FollowHome());
}

void WGHintButtonDemoPopup::SetupButton() {
  auto* const features = HintFeatureManager::Instance();
  if (!features || !features->wgHbutton) return;
  targetButtonObject = features->wgHbutton->object();
  features->wgHbutton->UpdateDisplay();  // it is free now
}

// The button stays where it would be without the tutorial, also when the layout changes.
Routine WGHintButtonDemoPopup::FollowHome() {
  while (targetButtonObject) {
    // Waits at the top of each round, so the continue below cannot spin within a frame, and
    // positions are read once the frame's work is done.
    co_await EndOfFrame();
    const auto* const overlay = GameMaskOverlay::Instance();
    const SceneObject* const home =
        overlay ? overlay->GetStandInTransformForObject(targetButtonObject) : nullptr;
    if (!home) continue;
    targetButtonObject->SetWorldPosition(home->worldPosition());
    Transform_UseHint->SetWorldPosition(home->worldPosition());
    Transform_UseHint->SetActive(true);
  }
}

// ---- the hint ----

void WGHintButtonDemoPopup::OnKeyBoardPress() {
  // Does not close the window: that follows from the board's notice that a hint was used.
  Gameplay().OnClick_UseHint();
}

void WGHintButtonDemoPopup::OnClick_UseHint() {
  KVQWindow::CloseWindow(object());
}

// Also when something else closed the window. What follows the tutorial is queued at once, so that
// nobody takes the board for free in between.
void WGHintButtonDemoPopup::OnDisabled() {
  if (auto* const overlay = GameMaskOverlay::Instance()) overlay->CloseOverlay();
  HintHooks::Get().tutorialClosed.Run();
}

void WGHintButtonDemoPopup::OnDestroyed() {
  // Erased before the button is refreshed below, so that it no longer finds the tutorial showing.
  showing.erase(typeid(*this));
  // However the tutorial ended, hints can be bought again.
  if (WordRegion* const board = WordRegion::instance()) board->OnHintDemoDisable();
  const auto* const features = HintFeatureManager::Instance();
  if (features && features->wgHbutton) features->wgHbutton->UpdateDisplay();
}

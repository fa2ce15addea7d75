/*
 * Runs a button on which a tap explains the power-up and a drag uses it. The start of a level
 * locks or unlocks the button, sets its price and gives it a new piece. A drag switches the mode
 * on through ToggleMode, which first asks GamePlay, and the pointer is then passed by hand to the
 * piece until the release switches the mode off. GamePlay tells its listeners of each change of
 * mode, so isModeOn is what sets the button in use apart from the others.
 */
#include "games/blocks/powerups/TKQPowerupShapeButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/board/GameBoardGenerator.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/board/GameReferenceData.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/pieces/ShapeInfo.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/powerups/TKQPowerupInfoPopup.h"
#include "games/blocks/screens/TKQGameplayUIHelper.h"
#include "games/blocks/tutorials/TKQFTUXDemoWindow.h"
#include "games/blocks/tutorials/TKQFtuxData.h"

namespace Tessarock {

DESCRIBE(TKQPowerupShapeButton, Component) {
  REQUIRED(myButton, icon, priceLabel, priceIcon);
  FIELDS(powerupType, startShapeSize, lockOverlay);
}

void TKQPowerupShapeButton::OnStart() {
  GamePlay* const game = GamePlay::Instance();
  if (!game) return;
  game->OnLevelDataInitialized.Add(this, &TKQPowerupShapeButton::OnLevelInitialized);
  game->OnPowerupMode.Add(this, &TKQPowerupShapeButton::OnPowerupMode);
  game->OnPowerupUsed.Add(this, &TKQPowerupShapeButton::OnPowerupUsed);
  Prices::changed.Add(this, &TKQPowerupShapeButton::RefreshPriceLabel);
}

void TKQPowerupShapeButton::OnLevelInitialized(const Level& level) {
  const int taughtAt = SlabwiseGameEcon::Instance()->GetPowerupTutorialLevel(powerupType);
  ToggleLock(level.levelId >= taughtAt);
  // Strictly later than the teaching level. If that is 5, level 4 is locked, level 5 unlocks but
  // leaves the step due, and level 6 marks it as seen so that it no longer opens.
  if (level.levelId > taughtAt)
    SlabwisePlayer::Instance()->SetFtuxStatus(
        powerupType == PowerUpType::Bomb ? FtuxId::POWERUP_BOMB : FtuxId::POWERUP_FILL, true);
  RefreshPriceLabel();
  PreparePiece();
}

// ---- the look ----

bool TKQPowerupShapeButton::BlockRaycasts() const {
  return myButton->Get<Image>()->touch();
}

void TKQPowerupShapeButton::SetBlockRaycasts(bool block) {
  myButton->Get<Image>()->SetTouch(block);
}

bool TKQPowerupShapeButton::Interactable() const {
  return myButton->interactable();
}

void TKQPowerupShapeButton::SetInteractable(bool interactable) {
  myButton->SetInteractable(interactable);
}

void TKQPowerupShapeButton::ToggleLock(bool unlocked) {
  isUnlocked = unlocked;
  if (lockOverlay) lockOverlay->SetActive(!unlocked);
  SetInteractable(unlocked);
}

void TKQPowerupShapeButton::RefreshPriceLabel() {
  if (!GamePlay::Instance()) return;
  const SlabwiseGameEcon& econ = *SlabwiseGameEcon::Instance();
  // Free either by the player's own allowance or by the tutorial's. A lock outranks both: a locked
  // button names its level and hides the price icon.
  const bool free = SlabwisePlayer::Instance()->IsFreePowerupAvailable(powerupType) ||
                    TKQFtuxData::IsFreeTutorialPowerupAvailable(powerupType);
  priceIcon->object()->SetActive(isUnlocked && !free);
  priceLabel->SetText(!isUnlocked ? Format("LEVEL {0}", econ.GetPowerupTutorialLevel(powerupType))
                      : free      ? Localization::Localize("free_upper", "FREE")
                                  : Concat(econ.GetPowerupCost(powerupType)));
}

// ---- the piece ----

void TKQPowerupShapeButton::PreparePiece() {
  DelayedCallEndOfFrame(this, {this, &TKQPowerupShapeButton::CreatePowerupShapeObject});
}

void TKQPowerupShapeButton::CreatePowerupShapeObject() {
  if (shapePiece) shapePiece->object()->Destroy();
  const SceneObject* const original =
      GameReferenceData::Instance()->GetShapeMoldkitForPowerup(powerupType);
  shapePiece = SceneObject::Copy(original, object())->Get<ShapeInfo>();
  shapePiece->Init(object(), object()->worldRect().centre(), startShapeSize, 0,
                   ShapeInfo::SHAPE_SRC_POWERUP_BUTTON);
  shapePiece->SetInteractable(false);
  shapePiece->SetPlaceableStatus(true, -1);
}

// ---- the finger ----

void TKQPowerupShapeButton::OnPointerClick(const Pointer&) {
  // The press sets isTap_ and the start of a drag clears it, so a drag let go over the button
  // opens nothing. A locked button still explains itself, while an unlocked one that is switched
  // off stays silent.
  if (std::exchange(isTap_, false) && (Interactable() || !isUnlocked)) OnButtonClicked();
}

void TKQPowerupShapeButton::OnButtonClicked() {
  if (TKQFTUXDemoWindow::ShowAgain()) return;
  if (auto* const popup = MetaGame().ShowPanelryMonolith<TKQPowerupInfoPopup>())
    popup->Initialize(powerupType);
}

void TKQPowerupShapeButton::OnDragBegin(const Pointer& pointer) {
  isTap_ = false;
  // ToggleMode has to come last because it acts as well as answers. The check of isModeOn keeps a
  // second drag from switching the running mode off.
  if (isModeOn || !isUnlocked || !Interactable() || !shapePiece || !ToggleMode()) return;
  finger_ = pointer.finger;
  shapePiece->OnPointerDown(pointer);
  shapePiece->OnDragBegin(pointer);
}

void TKQPowerupShapeButton::OnDrag(const Pointer& pointer) {
  if (isModeOn && shapePiece) shapePiece->OnDrag(pointer);
}

void TKQPowerupShapeButton::OnPointerUp(const Pointer& pointer) {
  // Only the finger that began the drag can end it. The piece hears of the release before the mode
  // ends, so that a use it causes is already noted when OnModeExit looks at isPowerupUsed.
  if (!isModeOn || pointer.finger != finger_) return;
  if (shapePiece) shapePiece->OnPointerUp(pointer);
  ToggleMode();
}

// If the focus goes during a drag and the mode is still on at the return, the mode is ended here
// in place of the release. A pause comes this way too; the flag is cleared at the first return, so
// a second one does nothing.
void TKQPowerupShapeButton::OnFocus(bool focused) {
  if (!focused) {
    isInputInterrupted = isModeOn;
  } else if (std::exchange(isInputInterrupted, false) && isModeOn) {
    ToggleMode();
  }
}

// ---- the mode ----

bool TKQPowerupShapeButton::ToggleMode() {
  GamePlay& game = *GamePlay::Instance();
  if (std::exchange(isModeOn, false)) {
    OnModeExit();
    game.OnPowerupMode(false);
    return true;
  }
  if (!game.CanUsePowerup(powerupType, true, 0)) return false;
  // Set before the listeners are told, since this button hears the event as well and would
  // otherwise switch itself off in OnPowerupMode.
  isModeOn = true;
  game.OnPowerupMode(true);
  OnModeEntered();
  return true;
}

void TKQPowerupShapeButton::OnModeEntered() {
  TKQGameplayUIHelper::ShowGameplayOverlay(
      {GameBoardGenerator::Instance()->BoardContent, object()});
}

void TKQPowerupShapeButton::OnModeExit() {
  // A piece that was not spent is kept for the next drag.
  if (std::exchange(isPowerupUsed, false) || !shapePiece) CreatePowerupShapeObject();
  TKQGameplayUIHelper::CloseGameplayOverlay(false);
}

void TKQPowerupShapeButton::OnPowerupMode(bool isEntered) {
  if (isEntered && !isModeOn) return SetInteractable(false);
  SetInteractable(isUnlocked);
  RefreshPriceLabel();
}

void TKQPowerupShapeButton::OnPowerupUsed(PowerUpType powerupUsed) {
  DelayedCallEndOfFrame(this, {this, &TKQPowerupShapeButton::RefreshPriceLabel});
  isPowerupUsed = powerupUsed == powerupType;
}

}  // namespace Tessarock

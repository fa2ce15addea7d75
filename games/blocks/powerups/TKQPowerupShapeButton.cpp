#include "games/blocks/powerups/TKQPowerupShapeButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Extensions.h"
#include "common/Localization.h"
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
#include "games/blocks/tutorials/TKQFtuxData.h"

namespace Tessarock {

using This = TKQPowerupShapeButton;

static const auto described = Describe<This, Component>("TKQPowerupShapeButton")
                                  .Field("powerupType", &This::powerupType)
                                  .Field("startShapeSize", &This::startShapeSize)
                                  .Required("myButton", &This::myButton)
                                  .Required("icon", &This::icon)
                                  .Required("priceLabel", &This::priceLabel)
                                  .Required("priceIcon", &This::priceIcon)
                                  .Field("lockOverlay", &This::lockOverlay);

void This::OnStart() {
  GamePlay* const game = GamePlay::Instance();
  if (!game) return;
  game->OnLevelDataInitialized.Add(this, &This::OnLevelInitialized);
  game->OnPowerupMode.Add(this, &This::OnPowerupMode);
  game->OnPowerupUsed.Add(this, &This::OnPowerupUsed);
}

void This::OnLevelInitialized(const Level& level) {
  const int taughtAt = SlabwiseGameEcon::Instance()->GetPowerupTutorialLevel(powerupType);
  ToggleLock(level.levelId >= taughtAt);
  if (level.levelId > taughtAt)
    SlabwisePlayer::Instance()->SetFtuxStatus(
        powerupType == PowerUpType::Bomb ? FtuxId::POWERUP_BOMB : FtuxId::POWERUP_FILL, true);
  RefreshPriceLabel();
  PreparePiece();
}

// ---- the look ----

bool This::BlockRaycasts() const {
  return myButton->Get<Image>()->touch();
}

void This::SetBlockRaycasts(bool block) {
  myButton->Get<Image>()->SetTouch(block);
}

bool This::Interactable() const {
  return myButton->interactable();
}

void This::SetInteractable(bool interactable) {
  myButton->SetInteractable(interactable);
}

void This::ToggleLock(bool unlocked) {
  isUnlocked = unlocked;
  if (lockOverlay) lockOverlay->SetActive(!unlocked);
  SetInteractable(unlocked);
}

void This::RefreshPriceLabel() {
  if (!GamePlay::Instance()) return;
  const SlabwiseGameEcon& econ = *SlabwiseGameEcon::Instance();
  const bool free = SlabwisePlayer::Instance()->IsFreePowerupAvailable(powerupType) ||
                    TKQFtuxData::IsFreeTutorialPowerupAvailable(powerupType);
  priceIcon->object()->SetActive(isUnlocked && !free);
  priceLabel->SetText(!isUnlocked ? Format("LEVEL {0}", econ.GetPowerupTutorialLevel(powerupType))
                      : free      ? Localization::Localize("free_upper", "FREE")
                                  : Concat(econ.GetPowerupCost(powerupType)));
}

// ---- the piece ----

void This::PreparePiece() {
  DelayedCallEndOfFrame(this, {this, &This::CreatePowerupShapeObject});
}

void This::CreatePowerupShapeObject() {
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

void This::OnPointerDown(const Pointer&) {
  isTap_ = !isModeOn;
}

void This::OnPointerClick(const Pointer&) {
  if (std::exchange(isTap_, false) && (Interactable() || !isUnlocked)) OnButtonClicked();
}

void This::OnButtonClicked() {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<TKQPowerupInfoPopup>(false))
    popup->Initialize(powerupType);
}

void This::OnDragBegin(const Pointer& pointer) {
  isTap_ = false;
  if (isModeOn || !isUnlocked || !Interactable() || !shapePiece || !ToggleMode()) return;
  finger_ = pointer.finger;
  shapePiece->OnPointerDown(pointer);
  shapePiece->OnDragBegin(pointer);
}

void This::OnDrag(const Pointer& pointer) {
  if (isModeOn && shapePiece) shapePiece->OnDrag(pointer);
}

void This::OnPointerUp(const Pointer& pointer) {
  if (!isModeOn || pointer.finger != finger_) return;
  if (shapePiece) shapePiece->OnPointerUp(pointer);
  ToggleMode();
}

void This::OnFocus(bool focused) {
  if (!focused) {
    isInputInterrupted = isModeOn;
  } else if (std::exchange(isInputInterrupted, false) && isModeOn) {
    ToggleMode();
  }
}

// ---- the mode ----

bool This::ToggleMode() {
  GamePlay& game = *GamePlay::Instance();
  if (std::exchange(isModeOn, false)) {
    OnModeExit();
    game.OnPowerupMode(false);
    return true;
  }
  if (!game.CanUsePowerup(powerupType, true, 0)) return false;
  isModeOn = true;
  game.OnPowerupMode(true);
  OnModeEntered();
  return true;
}

void This::OnModeEntered() {
  TKQGameplayUIHelper::ShowGameplayOverlay(
      {GameBoardGenerator::Instance()->BoardContent, object()});
}

void This::OnModeExit() {
  if (std::exchange(isPowerupUsed, false) || !shapePiece) CreatePowerupShapeObject();
  TKQGameplayUIHelper::CloseGameplayOverlay(false);
}

void This::OnPowerupMode(bool isEntered) {
  if (isEntered && !isModeOn) return SetInteractable(false);
  SetInteractable(isUnlocked);
  RefreshPriceLabel();
}

void This::OnPowerupUsed(PowerUpType powerupUsed) {
  DelayedCallEndOfFrame(this, {this, &This::RefreshPriceLabel});
  isPowerupUsed = powerupUsed == powerupType;
}

}  // namespace Tessarock

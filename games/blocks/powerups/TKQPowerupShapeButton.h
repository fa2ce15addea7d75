#pragma once
// The button of a power-up, with its price or its lock. Its piece rests on it unseen; a drag pulls
// the piece out while the rest of the screen dims, a tap explains it.

#include "engine/scene/Component.h"
#include "engine/ui/touch/Pointer.h"
#include "games/blocks/powerups/PowerUpType.h"

namespace Tessarock {

class ShapeInfo;
struct Level;

class TKQPowerupShapeButton : public Component,
                              public PressHandler,
                              public ClickHandler,
                              public DragHandler {
 public:
  PowerUpType powerupType = PowerUpType::Trash;
  float startShapeSize = 1.5f;
  Ref<Button> myButton;
  Ref<Image> icon;
  Ref<Label> priceLabel;
  Ref<Image> priceIcon;
  Ref<SceneObject> lockOverlay;  // may be none

  Image* Icon() const { return icon; }
  bool BlockRaycasts() const;  // whether a finger finds it at all
  void SetBlockRaycasts(bool block);
  bool Interactable() const;
  void SetInteractable(bool interactable);

  void RefreshPriceLabel();
  virtual void ToggleLock(bool unlocked);
  virtual void OnLevelInitialized(const Level& level);
  bool ToggleMode();  // false when the player cannot pay; the store opens then
  void OnButtonClicked();
  void OnPowerupMode(bool isEntered);
  void OnPowerupUsed(PowerUpType powerupUsed);
  void CreatePowerupShapeObject();

  void OnPointerDown(const Pointer&) override { isTap_ = !isModeOn; }
  void OnPointerUp(const Pointer& pointer) override;
  void OnPointerClick(const Pointer& pointer) override;
  void OnDragBegin(const Pointer& pointer) override;
  void OnDrag(const Pointer& pointer) override;
  void OnStart() override;
  void OnEnabled() override { RefreshPriceLabel(); }
  void OnFocus(bool focused) override;
  void OnPause(bool paused) override { OnFocus(!paused); }

 protected:
  virtual void OnModeEntered();
  virtual void OnModeExit();
  void PreparePiece();  // at the end of the frame, when the button has its place

 private:
  bool isModeOn = false;
  Ref<ShapeInfo> shapePiece;
  bool isPowerupUsed = false;
  bool isUnlocked = true;
  bool isInputInterrupted = false;
  int finger_ = 0;  // that drags
  bool isTap_ = false;
};

}  // namespace Tessarock

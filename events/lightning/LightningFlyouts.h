#pragma once
// The small windows of the lightning events: the notice of a strike, and the bubbles that explain
// the first one of a run.

#include "events/lightning/LightningDisplay.h"
#include "ui/windows/Popup.h"

class FtuxTooltip;

class WGLightningProgressPopup : public Popup {
 public:
  static constexpr float DEFAULT_POPUP_DURATION_IN_SECONDS = 2.5f;

  Ref<SceneObject> windowGroup;
  Ref<Image> lightningIcon;
  Ref<Label> text;
  SpriteRef lightningWordsSp, lightningLevelsSp;

  void Setup(LightningEvents e);
  void ClosePopup() { Close(); }
  void OnEnabled() override;
};

// A bubble that stands with what it explains above the dimmed level. Any tap closes it.
class LightningBubble : public Component {
 public:
  Ref<Button> lightningButton;  // leads on to the event's window
  Ref<Button> continueButton, screenButton;
  Ref<SceneObject> window;

  void Close();
  void OnCreated() override;
  void OnStart() override { StartRoutine(Appear()); }
  void OnUpdate() override;
  void OnDisabled() override;

 protected:
  virtual void OnClick_LightningButton() = 0;
  virtual void Place() = 0;

  std::vector<Ref<SceneObject>> lifted_;
  float shade_ = 0;  // alpha of the black behind them
  Action onClose;

 private:
  Routine Appear();
  void CloseOverlay();

  bool overlayOpen_ = false;
};

class WGLightningLevelsFTUXFlyout : public LightningBubble {
 public:
  Ref<SceneObject> tooltipPick;

  void ShowFTUX(SceneObject* eventButton, Action then);

 protected:
  void OnClick_LightningButton() override;
  void Place() override;

  Ref<SceneObject> targetTransform;
};

// For the countdown in a panel, wherever that stands.
class WGLightningLevelsFTUXFlyoutV2 : public WGLightningLevelsFTUXFlyout {
 protected:
  void Place() override;
};

class WGLightningWordsFTUXFlyout : public LightningBubble {
 public:
  Ref<SceneObject> tooltipPick;

  void ShowFTUX(const std::vector<Ref<SceneObject>>& wordEffects, SceneObject* firstLetter,
                SceneObject* board);

 protected:
  void OnClick_LightningButton() override;
  void Place() override;

 private:
  Ref<SceneObject> firstLetter_, board_;
};

#pragma once
// Shows a struck level: its countdown, and bolts around the board. It also keeps the countdown
// still while the player cannot play, and ends it when it has run out. One stands in each level.

#include "app/KestrelSingleton.h"
#include "events/lightning/LightningDisplay.h"

class LightningEffects;
class WGEventButtonProgressLightningLevels;

class LightningLevelsUIController : public KestrelSingleton<LightningLevelsUIController>,
                                    public LightningDisplay {
 public:
  static bool useRevisedUX();
  LightningLevelsUIController() : LightningDisplay(LightningEvents::LightningLevels) {}

  SceneObject* lightningEffectsMoldkit = nullptr;
  Ref<SceneObject> lightningEffectsParent;  // a little larger than the frame of bolts

  virtual void ShowLightningEffects(bool isFTUX);
  virtual void DestroyLightningEffects();
  virtual void ShowFTUX();
  virtual void UpdateTimer();
  void ResetAll();  // the level goes on as an ordinary one
  void ShowWin();   // the countdown gives way to the new count
  void ShowLightningStrikeFlyout();
  void ShowOrHideLightningEffects(bool shown);
  void HideLightningEffects() { ShowOrHideLightningEffects(false); }  // Nothing calls this yet.

  bool IsTimerPaused() const;
  // The forest game has the countdown there, and keeps its event button.
  WGEventButtonProgressLightningLevels* EventProgressUI() const;

  void OnInAppPurchaseStarted();
  void OnPause(bool paused) override;
  void OnFocus(bool focused) override { OnPause(!focused); }

 private:
  void InitKestrelSingleton() override;
  Routine Strike();
  void UpdateTimertext();
  void UpdateWordRegionLightningEffects();

  std::vector<Ref<LightningEffects>> lightningEffects;
  Ref<Component> firstTimeFlyout_;
  bool purchasing_ = false;
};

#pragma once
// Shows a struck word: flashes on its letters, and its countdown. It also keeps the countdown still
// while the player cannot play. One stands in each level.

#include "app/KestrelSingleton.h"
#include "events/lightning/LightningDisplay.h"

class LineWord;

class LightningWordsUIController : public KestrelSingleton<LightningWordsUIController>,
                                   public LightningDisplay {
 public:
  LightningWordsUIController() : LightningDisplay(LightningEvents::LightningWords) {}

  SceneObject* wordLightningEffectMoldkit = nullptr;
  SceneObject* glowMoldkit = nullptr;

  void ApplyLightningEffects(int wordIndex);
  void DestroyLightningEffects();
  void ShowFTUX();
  void ShowLightningStrikeFlyout() { OpenStrikeFlyout(); }
  void UpdateEffects();
  void UpdateEventButton();  // a word has counted
  void HandleTimerPause(bool paused);
  // Nothing calls this yet.
  const std::vector<Ref<SceneObject>>& GetWordEffectsTransform() const { return wordEffects; }

  void OnPause(bool paused) override;
  void OnFocus(bool focused) override { OnPause(!focused); }
  void OnDestroyed() override { HandleTimerPause(true); }

 private:
  void StartProgressHighlightingAnim();
  void OnProgressHighlightingAnimFinished();

  Ref<LineWord> word;
  std::vector<Ref<SceneObject>> wordEffects;
  Ref<SceneObject> glowEffect;
};

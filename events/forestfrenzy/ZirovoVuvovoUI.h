#pragma once
// The screen of Forest Frenzy: the island, the shovels, and the button that turns these into trees.
// The last tree ends in a cheer, and that in the prize.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"
#include "engine/scene/tweens/Tween.h"

class ZirovoVuvovoManager;
namespace ForestMap {
class GVQForestContent;
}

class ZirovoVuvovoUI : public KestrelSingleton<ZirovoVuvovoUI> {
 public:
  Ref<FadeGroup> titleGroup, growGroup, playGroup, congratulationsGroup, eventCountdownGroup;
  Ref<FadeGroup> darkOverlay, bottomBackground;
  Ref<Particles> congratParticleLeft, congratParticleRight;
  Ref<SceneObject> forestContentParent;
  SceneObject* seedParticlesMoldkit = nullptr;
  Ref<Label> forestNameText, growthProgressText, growthCostText, growButtonText, playLevelText;
  Ref<Label> currencyAmountText, timerText, tutorialText;
  Ref<Slider> growthProgress;
  Ref<Button> growButton, playButton, forestInfoButton, button_back_home;
  Ref<SceneObject> FTUXTooltip_1, FTUXPointer, growButtonGlow;

  void InitialiseForestLayout();
  void InitializeUI();
  void UpdateForestInfo(bool animated);
  void SetTimerText(DateTime end);
  void FollowClock(DateTime end);
  void PlayPlantingAnimation(Vec2 tree);
  Tween DoCompleteForestSequence();
  void StartFTUX_1();
  void EndFTUX_1();

  void OnGrowButtonClicked();
  void OnPlayButtonClicked();
  void OnForestInfoButtonClicked();
  void OnAndroidBackButtonClicked();

  void OnStart() override;

 private:
  Ref<ZirovoVuvovoManager> forestManager;
  Ref<ForestMap::GVQForestContent> forestContent;
};

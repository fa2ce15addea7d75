#pragma once
// The forest screen: the player's forest, and the button that spends acorns on its next tree or on
// one that was cut down. A full forest is celebrated and leads on to the next, where a chest waits.
// The rules are GVQForestManager's; everything is settled there before it is shown here.

#include "app/KestrelSingleton.h"
#include "engine/scene/tweens/Tween.h"
#include "games/forest/Groveline.h"

class PanelryNetworkedButton;

namespace Groveline {

class GVQForestListPopup;

class GVQForestUI : public KestrelSingleton<GVQForestUI> {
 public:
  Ref<FadeGroup> titleGroup, eventButtonsGroup, growGroup, congratulationsGroup, continueGroup;
  Ref<FadeGroup> darkOverlay, bottomBackground;
  Ref<Particles> congratParticleLeft, congratParticleRight;
  Ref<SceneObject> forestContentParent, shieldPlace, newsPlace;
  Ref<Label> forestNameText, growthProgressText, growthCostText, currentLevelText, growButtonText;
  Ref<Slider> growthProgress;
  Ref<Button> homeButton, playButton, forestNameButton, continueButton, forestChestButton,
      tooltipContinueButton;
  Ref<Button> forestInfoButton;  // may be missing
  Ref<PanelryNetworkedButton> growButton;
  Ref<SceneObject> FTUXTooltip_1, FTUXTooltip_3, FTUXPointer;
  Ref<SceneObject> growButtonGlow, continueButtonGlow;
  Ref<SceneObject> forestChestPointerScaler, continueButtonPointerScaler;
  SceneObject* moldkitButtonFixTree = nullptr;

  void OnPlayerDataUpdated();  // the map may be another: shows all anew
  bool IsGrowing() const;      // or has its first lesson

  void OnStart() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void InitialiseForestLayout();
  void InitializeUI();
  void UpdateForestInfo(bool animated, bool skipButtonStates);
  void UpdateFixButton();

  void OnGrowButtonClicked();
  void OnFixTreeButtonClicked();
  bool BeginPlanting();
  void EndPlanting(bool tutorial);
  void PlayPlantingAnimation(const SceneObject* tree);
  Tween DoCompleteForestSequence();

  void OnContinueButtonClicked();
  void UnlockNewForest();
  void OnForestNameClicked();
  void OnChestButtonClicked();
  void CueForestChestPointerAnim(float delay);
  void StopForestChestPointerAnim();
  void OnForestInfoButtonClicked();
  bool OnAndroidBackButtonClicked(const KeyPress& press);

  // The first visits: two trees are grown with the hand pointing, a later visit gives a hint.
  void StartTutorial();
  void StartFTUX_1();
  void StartFTUX_2();
  void StartFTUX_3();
  void EndFTUX_1();
  void EndFTUX_2();
  void OnTooltipContinueButtonClicked() { FTUXTooltip_3->SetActive(false); }
  void StartGrowButtonPointerAnim();
  void StopGrowButtonPointerAnim();
  static void TrackAmplitudeInitialForestEntry();
  void AllowLeaving(bool allowed);

  Ref<GVQForestContent> forestContent;
  Ref<PanelryNetworkedButton> buttonFixTree;
  Ref<GVQForestListPopup> list_;
  int currentHighlightedFixTreeId = -1;
};

}  // namespace Groveline

#pragma once
// The definition of a word as a flyout: it fades in, and goes after a few seconds, at the first
// touch anywhere, or when a window opens, such as that at the end of the level.

#include "engine/scene/tweens/Tween.h"
#include "ui/windows/DisplayWordDefinition.h"

class FlyoutDefinition : public DisplayWordDefinition {
 public:
  // Seconds.
  float timeToDisplayDefinition = 5;
  float timeToDisplayInternetConnection = 2.5f;
  float timeToDisplayTutorialMessage = 2.5f;
  // What the card holds; the last one is optional.
  Ref<SceneObject> definitionGroup, InternetConnectionGroup, tutorialGroup;

  void SetUp();
  void OpenButLoad(std::string_view word) override;
  void Init(const Json& definition) override;
  void ShowFTUXMessage() override;  // Nothing calls this yet.
  bool checkTouchedMe() const override;
  void DisableMe() override;
  void Disable();

  void OnCreated() override;
  void OnEnabled() override;
  void OnFixedStep() override;

 private:
  float timeToDisplay_ = 5, currentDisplayTime_ = 0;
  Tween closing_;
  bool appeared_ = false;  // it fades in only once
  int begun_ = 0;          // Input::begun() when he asked for it
};

#pragma once
// Knows whether the next regular hint is free, and which feature pays for it. The board tells it of
// every regular hint; the hint button shows "FREE" by it. One stands in the game scene, with the
// features as handlers on its object.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"

#include <vector>

class HintFeatureHandler;
class WGHintButton;

class HintFeatureManager : public KestrelSingleton<HintFeatureManager> {
 public:
  bool freeHintOnLastCheck = false;
  Ref<WGHintButton> wgHbutton;  // the regular hint button, once it has started
  static bool Speaks();         // its bubble is in sight

  void UpdateFreeHintEligable();  // whenever a handler's answer may have changed
  void OnHintUsed(bool wasFree);
  void DoHintButtonStartBehavior(WGHintButton* button);

  void OnSceneLoaded(SceneType type);
  void OnLevelStarted();
  void OnLevelCompeleted();

 private:
  void InitKestrelSingleton() override;
  std::vector<Ref<HintFeatureHandler>> freeHintManagers;
  Ref<HintFeatureHandler> lastChosen;
};

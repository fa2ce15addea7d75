#pragma once
// A button that leads to another scene.

#include "app/SceneType.h"
#include "app/Steps.h"
#include "common/controls/MyButton.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

class ButtonGotoScene : public MyButton {
 public:
  using AccessPoint = AmplitudePluginHelper::FeatureAccessPoints;

  SceneType sceneIndex = SceneType::Bootstrap;
  AccessPoint accessPoint = AccessPoint::game_lobby_play_button;  // as tracked
  bool abortDailyChallenge = false;

  // The player leaves a running daily challenge by such a button.
  static inline Lasting<Steps<>> DailyChallengeAborted;

  void OnButtonClick() override;
};

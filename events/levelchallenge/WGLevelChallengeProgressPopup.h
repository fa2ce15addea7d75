#pragma once
// Drops in over the card at the end of a level and tells how the level challenge stands. Any touch
// sends it away, also before it is seen.

#include "engine/scene/Component.h"

class WGLevelChallengeProgressPopup : public Component {
 public:
  static constexpr float DEFAULT_DELAY_BEFORE_SHOW_POPUP_IN_SECONDS = 2.5f;
  static constexpr float DEFAULT_SHOW_POPUP_IN_SECONDS = 3;

  Ref<Label> levelsCompleteText, prizeCoinsText, prizeGoldenCurrencyText, winsRemainingText;
  Ref<SceneObject> windowGroup;
  float delayShowInSeconds = DEFAULT_DELAY_BEFORE_SHOW_POPUP_IN_SECONDS;
  float durationInSeconds = DEFAULT_SHOW_POPUP_IN_SECONDS;

  void Close();

  void OnCreated() override { windowGroup->SetActive(false); }
  void OnEnabled() override;
  void OnUpdate() override;

 private:
  Routine Show();
};

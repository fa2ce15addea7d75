#pragma once
// A plain button to the daily challenge, for a lobby without cards: sun or moon, and a check mark
// once that challenge is done. The shared lobby has UnlockableUIDailyChallenge instead.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

#include <string>

class PanelryNetworkedButton;

class WGDailyChallengeButton : public Component {
 public:
  Ref<PanelryNetworkedButton> Button_DailyChallenge;  // below this object, which stays active
  Ref<Image> iconImage;
  Ref<SceneObject> checkMark;
  SpriteRef sunIcon, moonIcon;

  static std::string GetTimeStringToNextChallenge();  // "05:07:09"
  void UpdateButtonState();
  void OnClick_DailyChallenge();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override { CancelTimers(); }

 private:
  void OnComplete(bool success);

  bool inRequest = false;
};

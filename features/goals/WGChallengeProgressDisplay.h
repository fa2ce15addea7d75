#pragma once
// The row of one goal: its bar or its reward, and for some a button that leads to where it is done.

#include "engine/scene/Component.h"
#include "features/goals/WGChallengeDefinition.h"

class PanelryNetworkedButton;
class WGChallengeWindow;

class WGChallengeProgressDisplay : public Component {
 public:
  Ref<Image> challengeImage;
  Ref<Label> challengeNameText;
  Ref<SceneObject> fillBarParentObject;
  Ref<Image> progressBar;
  Ref<Label> progressText;
  Ref<Button> collectButton;
  Ref<Label> buttonCoinValueText;
  Ref<PanelryNetworkedButton> challenge_Button;

  void Init(const ChallengeTask& task, WGChallengeWindow& window, const PerChallengeInfo& info);
  ChallengeType getType() const { return myInfo.cType; }
  Button* getButton() const { return collectButton; }

  void OnDailyChallengePressed(bool connected);
  void OnTwitterButtonPressed(bool connected);
  void OnShareButtonPressed(bool connected);
  void OnComplete(bool success);  // of the request for the daily challenge
  void ShowInternetConnection();

 private:
  PerChallengeInfo myInfo{};
  Ref<WGChallengeWindow> parentPopup;
  bool inRequest = false;
};

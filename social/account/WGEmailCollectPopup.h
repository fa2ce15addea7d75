#pragma once
// Offers coins for an e-mail address: first the player types it, then he collects them.

#include "engine/scene/Component.h"
#include "social/account/EmailAddress.h"

#include <string>

class GridCoinCollectAnimationInstantiator;

class WGEmailCollectPopup : public Component {
 public:
  Ref<SceneObject> submitGroup, collectGroup;
  Ref<TextField> input;
  Ref<Button> submitButton, collectButton;
  Ref<Label> rewardSubmitLabel, rewardCollectLabel;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;  // may be none

  void OnValueChanged_Input(const std::string& value);
  void OnClick_SubmitButton();
  void OnClick_CollectButton();
  void OnCoinsAnimFinished();
  static bool isValidEmail(std::string_view email) { return IsEmailAddress(email); }

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ShowStep();

  std::string userEmail;  // empty while what is typed is no address
};

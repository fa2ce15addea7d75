#pragma once
// One of the nine chests in the window of key to riches. Its clips are "Wait", while it can be
// picked, "Open" and "Reveal".

#include "events/keys/KeyToRichesEventHandler.h"

class KeyToRichesPopup;

class KeyToRichesChest : public Component {
 public:
  using Reward = KeyToRichesEventHandler::Reward;

  Ref<SceneObject> glowingKey, goldenPicture;
  Ref<Image> rewardPicture;
  Ref<Label> amount, debugText;
  Ref<Button> button;
  float keyMoveDuration = 0.8f, rewardParticleDelay = 1.2f;

  void Setup(int index, const Reward& reward, KeyToRichesPopup& popup);
  void Hold(const Reward& reward);
  void RevealReward();  // what was not won
  void ShowDebugText(bool show);

  void OnCreated() override;

 private:
  void OnClick();
  Routine Open();

  std::optional<Reward> currentReward;
  Ref<KeyToRichesPopup> popup;
  int index = 0;
};

#pragma once
// Tells either side of a challenge how it ended. The winner's coins are paid before it opens.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;

class ChallengeFriendResultPopup : public Component {
 public:
  Ref<Label> text_message, text_reward;
  Ref<Button> button_lose, button_collect;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;  // optional
  Ref<SceneObject> wonLook, lostLook;

  void Setup(const Decimal& reward, std::string_view message, Action windowConclusionCallback);
  void OnClick();
  void OnCoinsAnimFinished();

  void OnCreated() override;

 private:
  Action callback_window_conclusion;
  Decimal playerReward;
};

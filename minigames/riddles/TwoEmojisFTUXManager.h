#pragma once
// Leads through the first riddle letter by letter: a hand points when the player hesitates.

#include "app/KestrelSingleton.h"

namespace KVQ::Minigames::TwoEmojis {

class TwoEmojisFTUXManager : public KestrelSingleton<TwoEmojisFTUXManager> {
 public:
  Ref<SceneObject> FTUXText, FTUXHand, hintButton;
  bool ftux = false;         // the tutorial is running
  bool checkedFTUX = false;  // it is over for this visit

  void StartFTUX();
  void EndFTUX();
  void ShowHand(const SceneObject* tile);
  void HideHand();
  void ResetFTUXTimer() { timer = 0; }

  void OnUpdate() override;

 private:
  Routine ShowFTUXElements();
  Routine DelayEnablingHintButton();
  void ClearAway();

  float timer = 0;
  bool counting = false;  // towards showing the hand again
};

inline TwoEmojisFTUXManager& Tutorial() {
  return *TwoEmojisFTUXManager::Instance();
}

}  // namespace KVQ::Minigames::TwoEmojis

#pragma once
// Shows the player the first challenge word: lifts its line above the dimmed board and explains it.

#include "words/hints/tutorials/WGHintButtonDemoPopup.h"

#include <vector>

class WGChallengeWordsFTUXPopup : public WGHintButtonDemoPopup {
 public:
  Ref<SceneObject> window;
  Ref<Button> collectButton;

  void SetupButton() override;
  void OnStart() override;
  void OnUpdate() override { PlaceWindow(); }

 private:
  void OnClick_Collect();
  void PlaceWindow();

  std::vector<Ref<SceneObject>> cellsOnGrid_;  // of the word, on a crossword
};

#pragma once
// The window of the word hunt: each hunted word as a row of tiles, those found with their letters,
// and the prize for all of them.

#include "events/frame/goal/GoalPopup.h"

class WordHuntEvent;

class WordHuntPopup : public GoalPopup {
 public:
  Ref<SceneObject> displayWordParent;
  SceneObject *cellMoldkit = nullptr, *lineWordMoldkit = nullptr;
  float cellSizeSmall = 60, cellSizeLarge = 70;  // beside a bonus game, and beside coins
  Ref<Label> themeText;

  void BuildUI();
  void OnStart() override;

 protected:
  void OnClick_PlayButton() override { UpdateFeaturePoint(); }
  void OnClick_CollectButton(bool) override { CollectButtonClick(); }

 private:
  void Init();
  void UpdateFeaturePoint();
  void CollectButtonClick();
  void ShowWords(const WordHuntEvent& hunt, float cellSize);
};

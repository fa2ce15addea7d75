#pragma once
// After a cleared board: the level's chest tiles go into the treasure chest, then its stars, with
// or without a video for more. A chest that is full opens. Then the next level comes.

#include "words/completion/LevelCompletePopup.h"

namespace KVQ::Pairsnap {

class ChestStarBar;
class StarsVideoButton;

// Of its base it uses only the panel for a level, whose button cuts the flight of the stars short.
class PSQLevelCompletePopup : public LevelCompletePopup {
 public:
  static constexpr std::string_view PLUS_CHAR = "+";

  Ref<SceneObject> parentGO;
  Ref<Label> levelText;
  Ref<ChestStarBar> starBar;
  Ref<Button> collectRewardsButton, skipIncentiveButton;
  Ref<StarsVideoButton> incentiveButton;
  Ref<Label> chestRewardsButtonText, incentiveButtonText, skipButtonText;
  Ref<Label> starsAdvice;
  Ref<SceneObject> chestIconAnim, starIconAnim, targetStarTransform;
  std::vector<Ref<SceneObject>> buttonStarPos;  // on the video button, and on the other

  void ShowWithEffects() override;
  void HandleWindowClose(bool chapterClear) override;

  void OnCreated() override {}
  void OnEnabled() override;
  void OnStart() override;

 protected:
  void WaitAndPlayAnim() override;

 private:
  void SetupButtons();
  void OnClick_CollectRewards();
  void OnClick_SkipIncentiveReward();
  void OnVideoResponse(bool success);
  void OnCompleteStarProgress();
  void OpenChest();
  Routine FlyChest();
  Routine SetStarProgress(Ref<SceneObject> start);

  bool closed_ = false;
};

}  // namespace KVQ::Pairsnap

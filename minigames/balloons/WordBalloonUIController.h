#pragma once
// The screen of Word Balloon: it shows each level, its messages and the tutorial, and tells the
// frame how a level ended.

#include "app/KestrelSingleton.h"
#include "engine/scene/tweens/Tween.h"

class Button;
class FadeGroup;
class Label;

namespace KVQ::Minigames {
class MinigamesCheckpointSlider;
}

namespace KVQ::Minigames::WordBalloon {

class WordBalloonFTUXPointer;
class WordBalloonGrid;
struct WordBalloonLevelData;

class WordBalloonUIController : public KestrelSingleton<WordBalloonUIController> {
 public:
  static constexpr float kResultSeconds = 1.5f;

  Ref<MinigamesCheckpointSlider> checkpointSlider;
  Ref<Label> categoryLabel;
  Ref<WordBalloonGrid> letterGrid;
  Ref<FadeGroup> levelCompleteOverlay;
  Ref<Button> hintButton;
  Ref<FadeGroup> flyoutGroup;
  Ref<Label> flyoutLabel;
  Tween flyoutGroupSeq;
  Ref<Button> pauseButton;
  Ref<FadeGroup> pauseOverlayGroup;
  Ref<WordBalloonFTUXPointer> ftuxPointer;
  Ref<Label> ftuxMessageBlurb;  // on its card
  Ref<Button> resetBoardButton, newBoardButton;
  Tween ftuxHighlightTween;
  Ref<FadeGroup> screen;

  void ShowFlyoutStatus(const std::string& message);
  void OnMinigameBegin();
  void OnMinigameEnd();
  void OnLevelComplete();
  void ProceedToNewLevel() { StartOver(nullptr); }
  void OnHintClicked();
  void OnPauseClicked();
  void Resume();
  void Quit();

  void StartFTUX();
  void ShowFTUXStep();
  void OnFTUXWordProcessed(bool isWordValid, const std::string& processedWord);
  void FtuxSetGridInteractable(bool blanketState, const std::vector<int>& exclusionList) const;
  void FtuxHighlightAction(const std::vector<int>& slotSequence) const;
  void EndFTUX();

  void OnStart() override;

 private:
  void StartOver(const WordBalloonLevelData* level);
  void OnBoardButton(const WordBalloonLevelData* level);
  Routine Win();
  Routine Lose();
  void HidePointer();

  RoutineHandle result_;  // on its way to the frame
};

}  // namespace KVQ::Minigames::WordBalloon

/*
 * Declares a singleton component that holds references to the parts of the screen and two running
 * tweens, with handlers that game events, clicks and those tweens call.
 */
#pragma once
// The screen of Word Balloon: it shows each level and its end, the messages and the tutorial.

#include "app/KestrelSingleton.h"
#include "engine/scene/tweens/Tween.h"

namespace KVQ::Minigames::WordBalloon {

class WordBalloonFTUXPointer;
class WordBalloonGrid;
struct WordBalloonLevelData;

class WordBalloonUIController : public KestrelSingleton<WordBalloonUIController> {
 public:
  // Passed to both Won and Lost, so that either result gets the same time.
  static constexpr float kResultSeconds = 1.5f;

  Ref<Label> categoryLabel;
  Ref<WordBalloonGrid> letterGrid;
  Ref<FadeGroup> levelCompleteOverlay;
  Ref<Button> hintButton;
  Ref<FadeGroup> flyoutGroup;
  Ref<Label> flyoutLabel;
  // Kept so that a newer message or a new level can stop the one on show.
  Tween flyoutGroupSeq;
  Ref<Button> pauseButton;
  Ref<FadeGroup> pauseOverlayGroup;
  Ref<WordBalloonFTUXPointer> ftuxPointer;
  Ref<Label> ftuxMessageBlurb;  // on its card
  Ref<Button> resetBoardButton, newBoardButton;
  // Holds first the wait before the tutorial's opening step, then the wait before each pointer.
  // One handle is enough, as the second begins when the first has run.
  Tween ftuxHighlightTween;

  void ShowFlyoutStatus(const std::string& message);
  void OnMinigameBegin();
  void OnMinigameEnd();
  void OnLevelComplete();
  void StartOver(const WordBalloonLevelData* level);  // none: a new one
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
  void OnBoardButton(const WordBalloonLevelData* level);
  void HidePointer();
};

}  // namespace KVQ::Minigames::WordBalloon

#pragma once
// The way through the current book, in the level-complete popup: its chapters as a bar, and the
// book of the library that waits at their end. When the level was the last of its book, the player
// gets that book here, chooses the next one, and leaves the popup from here.

#include "engine/scene/Component.h"

#include <string>
#include <vector>

class ChapterBookProgressBar;
class LevelCompletePopup;

class ChapterBookLevelCompleteDisplay : public Component {
 public:
  Ref<LevelCompletePopup> levelCompletePopupParent;  // sets this itself
  Ref<FadeGroup> thisMainCanvasGroup;                // all of it
  Ref<FadeGroup> progressBarCanvasGroup;
  Ref<ChapterBookProgressBar> chapterBookProgressBar;
  Ref<Button> progressBarButton, button_Library;  // to the library
  Ref<Label> text_levels_until_reward;
  // The book that moves between its place at the bar and the large one.
  Ref<SceneObject> bookRewardAnimate, bookRewardProgressBarXfm, bookRewardFinalXfm;
  float heightForBook = 0;              // to which the card grows for the large one
  Ref<FadeGroup> largeBookRewardGroup;  // what stands around the large one
  Ref<FadeGroup> otherBookRewardInfo;   // what it says there
  Ref<SceneObject> confetti;
  Ref<Button> button_Continue;
  Ref<FadeGroup> chooseNextBookDisplay;
  std::vector<Ref<Button>> bookOptionButtons;
  std::vector<Ref<SceneObject>> bookOptions;             // where the books are drawn
  std::vector<Ref<Label>> bookOptionCollectionProgress;  // in the same order
  Ref<FadeGroup> afterChoiceCanvasGroup;                 // what fills the card then
  Ref<Button> tapToContinueButton;
  Ref<FadeGroup> tapToContinueCanvasGroup;

  // The level is the player's, who has already reached the next one; below 1: ask the player.
  void Display(int currentPlayerLevel, float secondsBeforeDisplay);

  void OnCreated() override;

 private:
  void ShowLevelsUntilReward(int level);
  Routine ShakeBook();
  Routine PlayBookCompleteAnimation();
  void MakeRoomForBooks();
  Routine AskAgain();
  void ShowBookOptions();
  void OnBookOptionClicked(size_t chosenIndex);
  void ShowFinalScreen();
  void HandleWindowConcluded();

  std::vector<std::string> availableBookOptions;
};

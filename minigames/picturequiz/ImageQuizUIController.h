#pragma once
// The screen of the picture quiz: shows each level, marks the answer, sells hints, and leads
// through the first word.

#include "app/KestrelSingleton.h"
#include "engine/scene/tweens/Tween.h"

namespace KVQ::Minigames::ImageQuiz {

class ImageQuizClueDisplay;
class ImageQuizDisplayWord;
class ImageQuizFTUXPointer;
class ImageQuizLetterButton;
class ImageQuizLetterButtonGrid;
class ImageQuizLoadingIndicator;

class ImageQuizUIController : public KestrelSingleton<ImageQuizUIController> {
 public:
  Ref<FadeGroup> gameplayUIGroup;
  Ref<ImageQuizClueDisplay> clueImageDisplay;
  Ref<ImageQuizDisplayWord> wordInputDisplay;
  Ref<ImageQuizLetterButtonGrid> letterButtonGrid;
  Ref<Button> hintButton;
  Ref<Label> hintCostLabel;
  Ref<ImageQuizLoadingIndicator> loadingIndicator;
  Ref<SceneObject> pauseOverlay, ftuxMessageBlurb;
  Ref<Button> pauseMenuButtonResume, pauseMenuButtonQuit;
  SceneObject* ftuxPointerMoldkit = nullptr;
  bool IsGameInputAllowed = false;

  void PlayMinigame();  // as soon as there is a level
  void ShowGameplay(bool shown);
  void OnHintButtonClicked();
  void OnPauseClicked();
  void OnResumeClicked();
  void OnQuitClicked();

  void OnStart() override;
  void OnUpdate() override;

 protected:
  int startOrder() const override { return -1; }  // it listens before the game begins

 private:
  void OnMinigameDataLoadBegin();
  void OnMinigameDataLoadComplete(bool isSuccess);
  void ShowLoadErrorMessage();
  void OnLevelComplete();
  void OnMinigameEnd();
  Routine MarkWrong();
  Routine PlayWhenReady();
  void DisplayLevel();

  void StartFTUX();
  void ShowFTUXStep();
  void FtuxHighlightAction(int letterIndex);
  void PointAt(const ImageQuizLetterButton* key) const;
  void EndFTUX();

  Ref<ImageQuizFTUXPointer> ftuxPointer;
  Tween ftuxPointerShowTween;
  int previousFTUXStep = -1;
  bool guiding_ = false;
};

}  // namespace KVQ::Minigames::ImageQuiz

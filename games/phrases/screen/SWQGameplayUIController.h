#pragma once
// The screen of a phrase, also of a daily one. It shows what the controller decides: board, keys
// and tokens, solve mode, the two tutorials, and the panels after a wrong answer.

#include "app/KestrelSingleton.h"
#include "engine/scene/tweens/Tween.h"

class SWQAnswerDisplay;
class SWQGameplayState;
class SWQIncorrectGuessDisplay;
class SWQKeyboard;
class SWQLevelFailDisplay;
class SWQPowerupButton;
class SWQTokenDisplay;

class SWQGameplayUIController : public KestrelSingleton<SWQGameplayUIController> {
 public:
  Ref<FadeGroup> topBarCanvasGroup, topBarButtonsGroup, solveRowCanvasGroup;
  Ref<Label> levelName;
  Ref<SWQKeyboard> keyBoard;
  Ref<SWQAnswerDisplay> answerDisplay;
  Ref<SWQTokenDisplay> tokenDisplay;
  Ref<SWQIncorrectGuessDisplay> incorrectGuessDisplay;
  Ref<SWQLevelFailDisplay> levelFailDisplay;
  Ref<SceneObject> leaguesButton, eventsButton, removeAdsButton, freeGemsButton;
  Ref<Button> buttonSolve, buttonExitSolve;
  Ref<Label> solveText;
  Ref<SWQPowerupButton> buttonPowerupHint, buttonPowerupRemove;
  Ref<Image> ootSolveButtonHighlight;
  // Of the tutorials.
  Ref<SceneObject> banner, solveButtonTutorial;
  Ref<Label> bannerText, tutorialText;

  void StartGameplay(const SWQGameplayState& newState);
  void UpdateGameplayState(const SWQGameplayState& updatedState);
  void UpdateTutorialText(std::string_view text);
  void ShowSolveButtonTutorial();

  void AbortLevel();  // asks first
  void OnIncorrectAnswerSubmitted();
  void GuessAgain();
  void ShowLevelFail(std::string_view failReason);

  void OnLocalize();
  void OnStart() override;

 private:
  void ShowTutorial();
  void HideTutorialText();
  void ToggleTopUI();
  void OnButtonSolveClicked();
  void AllowSolve();
  void OnSolveModeToggled(bool isOn);
  void OnAnswerSubmitted(bool isCorrect);
  void OnOutOfTokens();

  bool tutorial_ = false;
  Tween solveButtonHighlightTween;
};

#pragma once
// The question screen. It reveals a question and its answers, tells the round when the clock may
// start and what the player chose, and shows how that turned out. Scoring is the round's.

#include "app/KestrelSingleton.h"
#include "engine/ui/Sprites.h"
#include "games/trivia/screen/QZRTimerDisplay.h"

#include <memory>

class CurrencyParticles;
class CurrencyStatViewInstantiator;
class QZRAnswerFeedbackDisplay;
class QZRCategoryRankDisplay;
class QZRCountdownOverlay;
class QZRFlyout;
class QZRPowerupButton;
class QZRQuestionButton;
class QZRQuizProgress;

class QZRGameplayUI : public KestrelSingleton<QZRGameplayUI> {
 public:
  std::vector<Ref<QZRQuestionButton>> questionButtons;
  Ref<QZRTimerDisplay> timer;
  Ref<QZRCountdownOverlay> countDown;
  Ref<FadeGroup> gameplayCanvasGroup;  // all but the sky
  Ref<Label> questionText;
  Ref<SceneObject> questionImageGroup;
  Ref<Label> questionImageText;
  Ref<Image> questionImage;
  // Where a question has no picture. Any other would seem to show what is asked for, or does.
  Ref<Image> riddle;
  std::vector<SpriteRef> riddleLooks;  // in turn
  Ref<Label> categoryNameText, titleText, progressText;
  Ref<QZRPowerupButton> hintButton, rerollButton, expertButton;
  Ref<QZRAnswerFeedbackDisplay> answerFeedback;
  Ref<QZRCategoryRankDisplay> rankDisplay;
  Ref<QZRFlyout> myFlyout;
  Ref<CurrencyStatViewInstantiator> streakStatView;
  Ref<CurrencyParticles> streakParticle;

  void StartGameplay(std::shared_ptr<QZRQuizProgress> incData);
  void UpdateGameState(const QZRQuizProgress& incData);
  void SetGameplayAlpha(bool visible);
  void FadeOutGameplay();  // while the next window comes
  void HideQuestionButtons();
  void FadeOutPowerups();

  void StopTimer();
  void HideTimer() { timer->Setup(); }
  void ContinueTimer(float duration);
  void OnPause(bool paused) override;
  QZRTimerDisplay* getTimer() const { return timer; }

  std::vector<QZRPowerupButton*> getPowerupButtons() const;  // 50/50, reroll, expert
  QZRQuestionButton* ButtonOf(std::string_view answer) const;
  static bool IsCovered();  // by a window or flyout, or about to be
  Vec2 RankPlace() const;   // on the screen

 protected:
  void InitKestrelSingleton() override { SetGameplayAlpha(false); }

 private:
  void ShowQuestion(const QZRQuizProgress& quiz);
  void ArrangePowerups();
  Routine StartGame();
  Routine GoOn(float secondsLeft);
  Routine checkLevelFlyout();
  void RunTimer(const QZRQuizProgress& quiz);
  void ShowResult(const QZRQuizProgress& quiz);

  std::shared_ptr<QZRQuizProgress> currentLevelData;
  float waitingTime_ = 0;  // for who is away
  RoutineHandle reveal_;
};

/*
 * Takes one question from its reveal to its verdict. StartGameplay fills the screen with hidden
 * answers and starts the StartGame routine, which waits for other windows, reveals the answers and
 * then calls StartQuiz on the main controller. UpdateGameState redraws the buttons from the quiz
 * it is given, and then either runs the clock or shows the result. The quiz in currentLevelData is
 * shared with the caller, and ContinueTimer writes new clock times into it. OnPause and GoOn give
 * back the time left after an absence where the quiz is one that waits.
 */
#include "games/trivia/screen/QZRGameplayUI.h"

#include "app/App.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/counters/CurrencyStatViewInstantiator.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "engine/ui/touch/SecondsOrTouch.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/categories/QZRCategoryRankDisplay.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "games/trivia/powerups/QZRPowerupButton.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRAnswerFeedbackDisplay.h"
#include "games/trivia/screen/QZRCountdownOverlay.h"
#include "games/trivia/screen/QZRFlyout.h"
#include "games/trivia/screen/QZRQuestionButton.h"
#include "games/trivia/screen/QZRScreenBlocker.h"
#include "ui/audio/Play.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"

DESCRIBE(QZRGameplayUI, Component) {
  REQUIRED(questionButtons, timer, countDown, gameplayCanvasGroup, questionText, questionImageGroup,
           questionImageText, questionImage, riddle, riddleLooks, categoryNameText, titleText,
           progressText, hintButton, rerollButton, answerFeedback, rankDisplay, myFlyout,
           streakStatView, streakParticle);
  FIELDS(expertButton);
}

// The expert button is not among the required references, so nulls are dropped here and callers
// can use the pointers unchecked.
std::vector<QZRPowerupButton*> QZRGameplayUI::getPowerupButtons() const {
  std::vector<QZRPowerupButton*> buttons{hintButton, rerollButton, expertButton};
  std::erase(buttons, nullptr);
  return buttons;
}

// Compares the answer texts and gives the first match, or null when no button carries the text;
// callers have to check.
QZRQuestionButton* QZRGameplayUI::ButtonOf(std::string_view answer) const {
  for (QZRQuestionButton* const button : questionButtons)
    if (button->myAnswer() == answer) return button;
  return nullptr;
}

bool QZRGameplayUI::IsCovered() {
  return WGWindowManager::Instance()->HasQueuedWindows() ||
         WGFlyoutManager::Instance()->HasQueuedWindows();
}

Vec2 QZRGameplayUI::RankPlace() const {
  return rankDisplay->object()->worldPosition();
}

void QZRGameplayUI::SetGameplayAlpha(bool visible) {
  // A fade still running would overwrite the alpha set below, so it is killed first.
  Tween::KillAll(gameplayCanvasGroup->object());
  gameplayCanvasGroup->SetAlpha(visible ? 1 : 0);
  gameplayCanvasGroup->SetBlocksInput(visible);
}

void QZRGameplayUI::FadeOutGameplay() {
  // Input is cut at once, not when the fade ends, so a button that is fading away takes no more
  // taps.
  gameplayCanvasGroup->SetBlocksInput(false);
  Tween::KillAll(gameplayCanvasGroup->object());
  Tween::Alpha(gameplayCanvasGroup->object(), 0, 0.25f);
}

void QZRGameplayUI::HideQuestionButtons() {
  for (QZRQuestionButton* const button : questionButtons) button->SetButtonState(false, false);
}

void QZRGameplayUI::FadeOutPowerups() {
  for (QZRPowerupButton* const button : getPowerupButtons())
    if (button->object()->active()) button->FadeOut();
}

// ---- a question comes ----

void QZRGameplayUI::StartGameplay(std::shared_ptr<QZRQuizProgress> incData) {
  // The quiz is stored before anything else, as the reveal started at the end reads it over many
  // frames.
  currentLevelData = std::move(incData);
  ShowQuestion(*currentLevelData);
  std::vector<std::string> answers = currentLevelData->currentQuestionData.incorrectAnswers;
  answers.push_back(currentLevelData->currentQuestionData.answer);
  // The right answer was appended last; without the shuffle it would stand on a predictable
  // button.
  Random().Shuffle(answers);
  for (size_t i = 0; i < std::min(answers.size(), questionButtons.size()); ++i) {
    questionButtons[i]->SetupButton(answers[i]);
    // Disabled and at alpha 0 without a fade; StartGame brings the buttons in later.
    questionButtons[i]->SetButtonState(false, true);
  }
  ArrangePowerups();
  answerFeedback->Hide();
  rankDisplay->Hide();
  StopTimer();
  timer->SetEnabled(false);
  QZRScreenBlocker::SetActive(true);
  // A reveal still under way from the question before would go on beside the new one, and both
  // would enable buttons and call StartQuiz.
  StopRoutine(reveal_);
  reveal_ = StartRoutine(StartGame());
}

void QZRGameplayUI::ShowQuestion(const QZRQuizProgress& quiz) {
  const QuestionData& question = quiz.currentQuestionData;
  const bool pictured = static_cast<bool>(question.imageSp);
  (pictured ? questionImageText : questionText)->SetText(question.question);
  questionImage->SetSprite(question.imageSp);
  questionImageGroup->SetActive(pictured);
  questionText->object()->SetActive(!pictured);
  // The look follows the number of answers counted: with three looks and four answers counted, 4 %
  // 3 picks index 1. The list must not be empty, as its size is the divisor.
  riddle->SetSprite(riddleLooks[size_t(quiz.countedAnswers()) % riddleLooks.size()]);
  riddle->object()->SetActive(!pictured);

  const bool daily = quiz.quizCategory == QZRMainController::kQotdSubCategory;
  const bool levelled = !QZRMainController::Instance()->IsPlayingChallenge();
  categoryNameText->SetText(
      daily ? Localization::Localize("qzr_round_daily_upper", "QUESTION OF THE DAY")
            : QZRCategorySelection::ToUpperCategory(Replace(quiz.quizCategory, "FTUX", "")));
  titleText->SetText(
      levelled ? Format(Localization::Localize("level_#_upper", "LEVEL {0}"), quiz.quizLevel) : "");
  // The question on show is not counted yet, hence the one added: after two counted answers of
  // seven it reads "3 / 7".
  progressText->SetText(Format("{0} / {1}", quiz.countedAnswers() + 1, quiz.quizLength));
  progressText->object()->parent()->SetActive(!daily);
}

// Not left to a row: a tutorial lifts a button out of its place in the frame in which it appears.
void QZRGameplayUI::ArrangePowerups() {
  constexpr float kApart = 210;
  std::vector<QZRPowerupButton*> buttons = getPowerupButtons();
  std::erase_if(buttons, [](const QZRPowerupButton* button) { return !button->IsEligible(); });
  // Places are centred on zero: three eligible buttons stand at -210, 0 and 210, two at -105 and
  // 105. Those not eligible were dropped above, so they leave no gap.
  const float middle = (float(buttons.size()) - 1) / 2;
  for (size_t i = 0; i < buttons.size(); ++i)
    buttons[i]->object()->SetAnchored({(float(i) - middle) * kApart, 0});
}

Routine QZRGameplayUI::StartGame() {
  SetGameplayAlpha(false);
  co_await While([] { return IsCovered(); });  // no clock runs behind a window that was waiting
  co_await checkLevelFlyout();
  // Switches input back on as well as the alpha; the tween after it starts again from 0 for a
  // short fade.
  SetGameplayAlpha(true);
  Tween::Alpha(gameplayCanvasGroup->object(), 1, 0.1f).From(0);
  HideTimer();
  // Time to read it, unless he taps; who comes back to it has done so, and his clock runs.
  const bool wasSeen = currentLevelData->currentGameplayState.startedBefore != DateTime();
  if (!wasSeen) co_await SecondsOrTouch(QZRMainController::Pace(3));

  // A question seen before, or a touch released just now, skips the stagger: the answers fade in
  // together, with a single sound.
  const bool atOnce = wasSeen || Input::released();
  for (size_t i = 0; i < questionButtons.size(); ++i) {
    if (i > 0 && !atOnce) co_await Seconds(QZRMainController::Pace(0.25f));
    questionButtons[i]->SetButtonState(true, false);
    if (i == 0 || !atOnce) PlaySound("Show Answer Option");
  }
  QZRScreenBlocker::SetActive(false);
  // Comes after the last answer is enabled, so that the reveal does not eat into the time to
  // answer.
  QZRMainController::Instance()->StartQuiz();
  // Read again after StartQuiz, for the power-ups are refreshed only while an answer is still
  // awaited.
  if (!currentLevelData->currentGameplayState.awaitsAnswer()) co_return;
  for (QZRPowerupButton* const button : getPowerupButtons()) button->UpdateButton();
}

Routine QZRGameplayUI::checkLevelFlyout() {
  const int level = App::Player()->level();
  if (level != 1 && level != 11) co_return;
  const std::string_view flag = level == 1 ? "QZRFTUX1" : "QZRFTUX2";
  if (CKeystash::GetBool(flag)) co_return;
  const std::string text =
      level == 1 ? Localization::Localize("trv_ftux_progress1",
                                          "Welcome to Quizline! The game starts off easy and then "
                                          "gets harder. Are you ready for the challenge?")
                 : Localization::Localize(
                       "trv_ftux_progress2",
                       "Great Progress! The levels will start getting harder. Good Luck!");
  co_await myFlyout->DisplayFlyout(text, 3);
  // Set once the flyout has run its course, so a text cut short by a stopped reveal comes again
  // next time. Levels 1 and 11 have a flag each.
  CKeystash::SetBool(flag, true);
}

// ---- while it runs ----

void QZRGameplayUI::UpdateGameState(const QZRQuizProgress& incData) {
  const QZRGameplayState& state = incData.currentGameplayState;
  for (QZRQuestionButton* const button : questionButtons) {
    const std::string& answer = button->myAnswer();
    // Once an answer is chosen, the buttons show right and wrong. Until then those listed in
    // activeButtons stay enabled and the others fade out, which is how answers are struck from the
    // screen.
    if (state.hasSelectedAnswer())
      button->SetAnswerSelectedState(incData.currentQuestionData.answer, state.selectedAnswer);
    else
      button->SetButtonState(std::ranges::count(state.activeButtons, answer) > 0, false);
    const auto advice = state.expertHintedAnswers.find(answer);
    // An answer without advice passes null, which hides a frame that may still be showing.
    button->DisplayExpert(
        advice == state.expertHintedAnswers.end()
            ? nullptr
            : QZRExpertsController::Instance()->getExpertBaseData(advice->second));
  }
  for (QZRPowerupButton* const button : getPowerupButtons())
    if (!button->IsPowerupAvailable()) button->DisableButton();
  state.hasSelectedAnswer() ? ShowResult(incData) : RunTimer(incData);
}

// Whatever stopped it before, the power-ups have to hear the time again.
void QZRGameplayUI::RunTimer(const QZRQuizProgress& quiz) {
  // Cleared before the buttons are added, so a repeated call does not make them hear a tick twice.
  timer->OnTick.Clear();
  for (QZRPowerupButton* const button : getPowerupButtons())
    timer->OnTick.Add(button, &QZRPowerupButton::PlayReminderAnim);
  const QZRGameplayState& state = quiz.currentGameplayState;
  // The clock takes its start and length from the state, so a change to either must be written
  // there first, as ContinueTimer does.
  timer->UpdateTime(state.quizStartTime, state.quizDuration);
}

void QZRGameplayUI::StopTimer() {
  timer->OnTick.Clear();
  timer->StopTimer();
}

// Restarts the clock as though the question began now: with 12 seconds left, the start becomes the
// present time and the duration 12. The earlier values in the state are overwritten.
void QZRGameplayUI::ContinueTimer(float duration) {
  QZRGameplayState& state = currentLevelData->currentGameplayState;
  state.quizStartTime = DateTimeCheat::UtcNow();
  state.quizDuration = duration;
  RunTimer(*currentLevelData);
}

// What waits through a kill waits here, too: the first question of a quiz, as its entry is not had
// before, and one of the day that holds paid help.
void QZRGameplayUI::OnPause(bool paused) {
  const bool waits = QZRMainController::IsPlayingQotd()
                         ? KeptQuiz::DailyWaits()
                         : currentLevelData && currentLevelData->previousQuestions.empty() &&
                               !QZRMainController::Instance()->IsPlayingChallenge();
  // On the way out the time left is noted, or 0 where the clock runs on regardless. On return the
  // exchange resets it, so one absence is given back just once.
  if (paused)
    waitingTime_ = waits ? timer->TimeLeft() : 0;
  else if (const float left = std::exchange(waitingTime_, 0.f); left > 0)
    StartRoutine(GoOn(left));
}

// It also waits for the windows that greet him.
Routine QZRGameplayUI::GoOn(float secondsLeft) {
  constexpr float kUntilGreeted = 2;
  const auto greeted = [] { return WGWindowManager::Instance()->HasQueuedWindows(); };
  ContinueTimer(secondsLeft);
  for (float shown = 0; shown < kUntilGreeted; shown += Time::delta()) {
    // Once the question is settled, the clock must not be started again.
    if (!currentLevelData->currentGameplayState.awaitsAnswer()) co_return;
    if (greeted()) {
      // A window within the two seconds stops the clock, and its closing restores the full time
      // and begins the watch anew. With 9 seconds left, a window after 1.5 seconds still leaves 9
      // when it closes, not 7.5.
      StopTimer();
      co_await While(greeted);
      ContinueTimer(secondsLeft);
      shown = 0;
    }
    co_await NextFrame();
  }
}

// ---- answered ----

void QZRGameplayUI::ShowResult(const QZRQuizProgress& quiz) {
  const std::string& selected = quiz.currentGameplayState.selectedAnswer;
  const bool correct = selected == quiz.currentQuestionData.answer;
  FadeOutPowerups();
  if (correct && !QZRMainController::IsPlayingQotd()) {
    rankDisplay->DisplayCategoryRank(QZRUtils::Instance()->GetCategoryIcon(quiz.quizCategory),
                                     quiz.categoryRankProgress.lastRankProgress,
                                     quiz.categoryRankProgress.currentRankProgress);
    auto* const counter = dynamic_cast<CurrencyStatView*>(streakStatView->StatView());
    // The cast gives null for another kind of counter and ButtonOf for an unknown answer; the
    // particles need both ends of their flight, so they are skipped then.
    if (const QZRQuestionButton* const chosen = ButtonOf(selected); chosen && counter) {
      streakParticle->SetOrigin(chosen->object());
      streakParticle->PlayParticles(counter->AppleIcon()->worldPosition(), 1, true);
    }
  } else {
    rankDisplay->Hide();
  }
  answerFeedback->DisplayResult(correct);
  QZRScreenBlocker::SetActive(true);
  // Also empties OnTick, so the power-ups get no more reminders once the answer is in.
  StopTimer();
}

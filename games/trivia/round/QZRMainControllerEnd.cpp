// The end of a quiz: what it changes, what it pays, and what tracking hears of it.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/WordGameEventsController.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/round/QuizReward.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/audio/Play.h"

#include <algorithm>

// Closes a quiz and reports it to tracking. ProcessQuizComplete works on currentGame: it updates
// the lasting progress of the quiz's category, then tells the features, saves, and sends the end
// facts, in that order. Outside challenges a lost quiz is paid right there with multiplier 1,
// while a won one leaves the pay to a separate RewardMultiPicked call. AbortQuiz is the other way
// out and sends the same facts, marked as aborted. The lower half builds those facts as JSON.
int QZRMainController::currentMultiplier() {
  return QZREcon::Get().currentMultiplier();
}

void QZRMainController::SetCurrentMultiplier(int index) {
  QZREcon::Get().SetCurrentMultiplier(index);
}

// Hands out the stored entry itself, not a copy, so a ++ on the result changes the progress. It
// still needs SaveProgress afterwards, which ProcessQuizComplete calls.
static QZRSubCategoryProgress& ProgressOf(const QZRQuizProgress& quiz) {
  return QZRDataParser::Progress().GetSubCatProgress(quiz.quizCategory);
}

void QZRMainController::ProcessQuizComplete(bool success) {
  // Needs a current quiz. The local share keeps it alive to the end of the method, even if a
  // listener of OnQuizComplete puts another one in currentGame.
  const Quiz quiz = currentGame;
  CheckShouldShowLowGems();
  // Challenges, the question of the day among them, touch neither the category's counts nor the
  // player's level, and are not paid from here.
  if (!IsPlayingChallenge()) {
    ++ProgressOf(*quiz).quizzesComplete;
    success ? CountWonQuiz() : RewardMultiPicked(1);
  }
  if (!IsPlayingQotd()) OnQuizComplete(success, *quiz);
  // Comes after the counts and the listeners, so that what they changed in the progress is saved
  // with it.
  QZRDataParser::Progress().SaveProgress();
  // From here on AbortQuiz returns early for this quiz, so leaving the end screen does not send a
  // second end event.
  quiz->quizCompleted = true;
  KeptQuiz::End(*quiz);
  App::Tracker()->track(Events::QZR_Level_Complete, TrackLevelEnd(quiz.get(), false));
}

void QZRMainController::CountWonQuiz() {
  Player& player = *App::Player();
  // The level has to go up before PlayerLevel is read below, so that the milestone is checked
  // against the new level.
  if (currentGame->quizLevelsPlayer()) player.SetLevel(player.level() + 1);
  if (currentGame->incorrecctAnswers() == 0) ++ProgressOf(*currentGame).crownsCollected;
  QZRUtils::Instance()->Init(true);
  // Reports each level up to 10 and then every tenth: 9, 10 and 20 are sent, 11 to 19 are not.
  if (const int level = MetaGame().PlayerLevel(); level < 10 || level % 10 == 0)
    App::Tracker()->track(Concat(Events::LEVEL_REACHED, "_", level),
                          TrackLevelEnd(currentGame.get(), false));
  if (auto* const bundles = LimitedTimeBundlesManager::Instance()) bundles->OnLevelComplete();
}

// Works out the reward for the picked multiplier and notes it in the quiz. Only the counting, the
// pay and the bonus are held to one time; the noted figures follow the latest call.
void QZRMainController::RewardMultiPicked(int multi) {
  QZRQuizProgress& quiz = *currentGame;
  const QuizReward reward = QuizReward::Of(quiz, multi);
  quiz.finalStarReward = reward.stars;
  quiz.finalCoinReward = reward.coins;
  quiz.selectedMulitplier = multi;
  // exchange sets the flag and returns its old value in one step, so the first call sees false and
  // pays. As the flag is already up before Pay runs, a call that comes in during the pay cannot
  // pay again.
  if (!std::exchange(quiz.hasCollectedChest, true)) {
    reward.Count(quiz);
    reward.Pay();
    QZRCrazyCategoriesEventHandler::OweBonus(quiz);
  }
  StartRoutine(EventLevelComplete());
  if (auto* const feed = GameEventsManager::Instance()) feed->CheckAndRequestServerEvents();
}

// The instance is looked up after the wait, not before, because the events controller may come or
// go within the two seconds.
Routine QZRMainController::EventLevelComplete() {
  co_await Seconds(2);
  if (auto* const events = WordGameEventsController::Instance()) events->OnLevelCompletedRewarded();
}

// Dropping the way back from the menu comes first, so that it cannot run for a round that is being
// left. The gem note is taken even for a completed quiz; the music and the end event are only for
// one still open.
void QZRMainController::AbortQuiz() {
  backFromMenu_ = {};
  CheckShouldShowLowGems();
  if (!currentGame || currentGame->quizCompleted) return;
  FadeOutMusic();
  App::Tracker()->track(Events::QZR_Level_Complete, TrackLevelEnd(currentGame.get(), true));
}

// ---- tracking ----

static std::string CategoryOf(const QZRQuizProgress& quiz) {
  return quiz.quizCategory == QZRMainController::kQotdSubCategory ? "Question of the Day"
                                                                  : quiz.quizCategory;
}

static void AddEvents(Json& facts, const QZRQuizProgress& quiz,
                      const std::optional<std::string>& bonusCategory) {
  facts.Set("Trivia Masters", quiz.associatedEventID == "TriviaMasters");
  // Without a bonus category the key is left out altogether, so false means that there was one and
  // this quiz was in another category.
  if (bonusCategory) facts.Set("Crazy Category", *bonusCategory == quiz.quizCategory);
  facts.Set("Trivia Pursuit", quiz.associatedEventID == "TriviaPursuit")
      .Set("Special Categories", quiz.isEventQuiz());
}

void QZRMainController::TrackLevelStart() {
  const QZRQuizProgress& quiz = *currentGame;
  Json facts;
  facts.Set("Level", quiz.quizLevel)
      .Set("Number of Questions", quiz.quizLength)
      .Set("Category", CategoryOf(quiz))
      .Set("Coins", App::Player()->credits())
      .Set("Quiz Start Cost", QZREcon::Get().dynamicQuizEntryCost());
  if (!IsPlayingQotd()) {
    std::optional<std::string> bonus = QZRCrazyCategoriesEventHandler::MarkedCategory();
    if (bonus == "") bonus.reset();
    AddEvents(facts, quiz, bonus);
  }
  App::Tracker()->track(Events::QZR_Level_Start, facts);
}

// Builds one entry per question under Q1, Q2 and so on, numbered from the entries already there. A
// failed question gets one reason: running out of time goes before leaving, and leaving before a
// wrong answer.
static Json QuestionsOf(const QZRQuizProgress& quiz, bool aborted) {
  Json questions = Json::EmptyObject();
  for (const QZRQuestionHistory& question : quiz.previousQuestions) {
    Json facts = question.GetTrackingData();
    // Compares addresses, so the loop has to go by reference; a copy would never match. back() is
    // not reached for an empty list, as the loop body does not run then.
    const bool left = aborted && &question == &quiz.previousQuestions.back();
    if (question.ranOutOfTime)
      facts.Set("Failed", "Out Of Time");
    else if (left)
      facts.Set("Failed", "Home Button");
    else if (!question.answeredCorrectly())
      facts.Set("Failed", "Incorrect Answer");
    questions.Set(Concat("Q", questions.size() + 1), facts);
  }
  return questions;
}

static Json EndFactsOf(const QZRQuizProgress& quiz, bool aborted) {
  Json facts;
  facts.Set("Level", quiz.quizLevel)
      .Set("Coins", App::Player()->credits())
      .Set("Total Stars", App::Player()->stars())
      .Set("Stars Earned", quiz.totalPointsGained() * quiz.correctAnswers())
      .Set("Total Lives Used", quiz.extraLivesUsedThisQuiz())
      .Set("Total Hints Used", quiz.hintsUsedThisQuiz() + quiz.rerollsUsedThisQuiz())
      .Set("Category", CategoryOf(quiz))
      .Set("Level Success", quiz.successfullyCompletedQuiz())
      .Set("50/50 Hint Used", quiz.hintsUsedThisQuiz())
      .Set("Free 50/50 Hint Used", quiz.freeHintWasUsedThisQuiz())
      .Set("Chest Type", NameOf(quiz.myChest))
      .Set("Quiz Start Cost", QZREcon::Get().dynamicQuizEntryCost());
  if (!QZRMainController::IsPlayingQotd()) {
    facts.Set("Reroll Question Hint Used", quiz.rerollsUsedThisQuiz())
        .Set("Free Reroll Question Hint Used", quiz.freeRerollWasUsedThisQuiz());
    AddEvents(facts, quiz, QZRCrazyCategoriesEventHandler::MarkedCategory());
    facts.Set("Expert Hints Used", quiz.expertHintWasUsed())
        .Set("Free Expert Hint Used", quiz.freeexpertHintWasUsed());
  }
  facts
      .Set("Out Of Time",
           std::ranges::any_of(quiz.previousQuestions, &QZRQuestionHistory::ranOutOfTime))
      .Set("Question Data", QuestionsOf(quiz, aborted));
  const Json injected = quiz.GetAdditionalTrackingInfo();
  for (const auto& [key, value] : injected.Members()) {
    // The facts set above win over injected ones: a clash is logged and the injected value
    // dropped. What the events append further down comes after this check and does not pass
    // through it.
    if (facts.Has(key))
      Log::Error("attempting to add duplicate level end tracking key of ", key);
    else
      facts.Set(key, value);
  }
  if (quiz.quizCategory != QZRMainController::kQotdSubCategory &&
      quiz.currentQuestionData.difficulty == 0 && quiz.justCompletedDifficulty)
    facts.Set("Difficulty 0 Exhausted", quiz.quizCategory);
  if (auto* const events = WordGameEventsController::Instance())
    events->AppendLevelCompleteData(facts);
  return facts;
}

// Null gives empty facts. The result is assigned only once EndFactsOf has returned, so the caller
// does not get a half-filled set.
Json QZRMainController::TrackLevelEnd(const QZRQuizProgress* quiz, bool abortedQuiz) {
  Json facts;
  if (quiz) Guard::Run(this, [&] { facts = EndFactsOf(*quiz, abortedQuiz); });
  return facts;
}

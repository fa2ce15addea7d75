/*
 * Leads a quiz from question to question and works out what its history adds up to. The
 * constructor fixes the length, the chest and the order of difficulties. AdvanceQuiz then clears
 * the state of the running question, GetNextQuestion moves along that order, and DrawQuestion
 * fills currentQuestionData. The tallies are computed anew from previousQuestions on each call, so
 * a question has to be recorded there before AdvanceQuiz wipes its state.
 */
#include "games/trivia/round/QZRQuizProgress.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>
#include <cmath>
#include <functional>

DESCRIBE(QZRGameplayState) {
  FIELDS(activeButtons, quizDuration, selectedAnswer, quizStartTime, startedBefore, hintsUsed,
         freehintsUsed, extraLivesUsed, pointsEarned, extraLifePurchased, rerollQuestionPowerupUsed,
         freererollQuestionPowerupUsed, expertHintedAnswers, freeExpertAnswer);
}
// The list leaves out currentQuestionData, myData, quizCompleted and countedStars, among others,
// so this description alone does not carry them.
DESCRIBE(QZRQuizProgress) {
  FIELDS(quizCategory, quizLength, currentGameplayState, previousQuestions,
         correctAnswerRequirement, quizProgressIndex, quizLevel, removeTwoHintUsed,
         rerollQuestionUsed, myChest, starMultiplierIndex, associatedEventID, friendChallenge,
         myArrayIndex);
}

std::vector<std::string> QZRGameplayState::possibleAnswers() const {
  std::vector<std::string> possible = activeButtons;
  // An empty set means that no expert was asked; without this check every answer would be erased.
  // With buttons A, B, C, D and hints B and D, the result is B, D in button order.
  if (!expertHintedAnswers.empty())
    std::erase_if(possible, [this](const std::string& answer) {
      return !expertHintedAnswers.contains(answer);
    });
  return possible;
}

// Lengths above 7 share the order for 7. A missing or empty order becomes a single 0, so the
// result has at least one entry, which the clamp in GetNextQuestion relies on.
static std::vector<int> DifficultyOrderOf(int quizLength) {
  constexpr int kLongest = 7;
  const auto& orders = QZRDataParser::Instance()->getQuizDifficultyOrders();
  const auto found = orders.find(std::min(quizLength, kLongest));
  return found == orders.end() || found->second.empty() ? std::vector{0} : found->second;
}

// Turns one random 0 into a 1: {0, 0, 2} becomes {1, 0, 2} or {0, 1, 2}. An order without a 0
// stays as it is. The pointers lead into the order itself, so it must not grow or shrink
// meanwhile.
static void HardenOne(std::vector<int>& order) {
  std::vector<int*> easy;
  for (int& difficulty : order)
    if (difficulty == 0) easy.push_back(&difficulty);
  if (!easy.empty()) *Random().Pick(easy) = 1;
}

// Members are initialised in the order in which the class declares them, not as listed here.
// quizCategory has to stay declared before myData, which moves data away, and quizLength before
// the two members that read it.
QZRQuizProgress::QZRQuizProgress(std::shared_ptr<QZRSubCategoryData> data)
    : quizCategory(data->subCategory),
      quizLength(QZRDataParser::Instance()->GetQuizLength()),
      correctAnswerRequirement(quizLength),
      myData(std::move(data)),
      quizLevel(App::Player()->level()),
      myChest(QZRDataParser::Instance()->GetChestType()),
      starMultiplierIndex(QZRMainController::currentMultiplier()),
      myArrayIndex(DifficultyOrderOf(quizLength)) {
  if (starMultiplierIndex >= 1 && QZRMainController::entryType() == QZRMainControllerEntry::normal)
    HardenOne(myArrayIndex);
}

// ---- questions ----

void QZRQuizProgress::AdvanceQuiz(bool extraLifeQuestion) {
  // Hints, points and power-ups of the question before are gone after this, except for what its
  // history record has copied.
  currentGameplayState = {};
  GetNextQuestion(extraLifeQuestion);
}

void QZRQuizProgress::GetNextQuestion(bool extraLifeQuestion) {
  if (!extraLifeQuestion) ++quizProgressIndex;
  // The index starts at -1, so the first call leads to 0. Past the end the last difficulty
  // repeats: with {0, 1, 2} the fourth question again uses index 2.
  quizProgressIndex = std::clamp(quizProgressIndex, 0, static_cast<int>(myArrayIndex.size()) - 1);
  const bool newcomer = App::Player()->level() < QZREcon::Get().veryEasyLevelLimit;
  int difficulty = newcomer ? 0 : myArrayIndex[quizProgressIndex];
  // Steps down to the nearest difficulty that has questions: from 3, with none at 3 or 2, it
  // settles on 1. Difficulty 0 is taken without a check, which ends the loop.
  for (; difficulty > 0 && !myData->OfDifficulty(difficulty); --difficulty) {
    if (CompanyDevices::CompanyDevice())
      Log::Error(Format("No {1} difficulty Q's for {0}. Attempting to get lower difficulty!",
                        quizCategory, difficulty));
  }
  DrawQuestion(difficulty);
}

// No question twice: those that a friend has chosen don't count as seen, and a category whose
// questions all were begins anew. Nor an answer, which the first time gives away; but the last
// question of a difficulty is asked all the same, as the category may end with it.
void QZRQuizProgress::DrawQuestion(int difficulty) {
  // Reads currentQuestionData through this, so each pass judges the question just drawn. An
  // earlier question that Find no longer knows can be matched only by its id.
  const auto givesAway = [this](const QZRQuestionHistory& asked) {
    const QuestionData* const question = myData->Find(asked.questionID());
    return asked.questionID() == currentQuestionData.questionID ||
           (!justCompletedDifficulty && question && question->answer == currentQuestionData.answer);
  };
  // One draw more than there are earlier questions: after three, up to four. The limit keeps a
  // small category from looping forever; if each draw gives something away, the last one stands.
  for (size_t draws = 0; draws <= previousQuestions.size(); ++draws) {
    currentQuestionData =
        QZRDataParser::Progress()
            .GetQuestion(*myData, quizCategory, difficulty, justCompletedDifficulty)
            .value_or(QuestionData());
    if (std::ranges::none_of(previousQuestions, givesAway)) return;
  }
}

// ---- the tally ----

static int Sum(const std::vector<QZRQuestionHistory>& questions, auto of) {
  // std::invoke lets callers pass a field, a method or a lambda alike. Flags add up as 0 or 1, so
  // summing one counts the questions where it is set.
  int sum = 0;
  for (const QZRQuestionHistory& question : questions) sum += std::invoke(of, question);
  return sum;
}

// Works on a copy, as the rescued questions must stay in previousQuestions for the totals over all
// questions.
std::vector<QZRQuestionHistory> QZRQuizProgress::countedAnswerData() const {
  std::vector<QZRQuestionHistory> counted = previousQuestions;
  std::erase_if(counted, std::mem_fn(&QZRQuestionHistory::extraLifeUsed));
  return counted;
}

// Seven right answers and one wrong one that a life rescued give 7, though eight questions are on
// record.
int QZRQuizProgress::countedAnswers() const {
  return Sum(previousQuestions, [](const QZRQuestionHistory& one) {
    return one.answeredCorrectly() && !one.extraLifeUsed();
  });
}

bool QZRQuizProgress::lastWasRescued() const {
  return !previousQuestions.empty() && previousQuestions.back().extraLifeUsed();
}

bool QZRQuizProgress::hasNextQuestion() const {
  // Compares the questions still open with the right answers still needed. With length and
  // requirement both 7, three right answers leave 4 open and 4 needed, so it goes on; a wrong
  // fourth leaves 3 open with 4 needed, so it does not, unless a life rescues it.
  const int left = quizLength - static_cast<int>(countedAnswerData().size());
  return left >= correctAnswerRequirement - countedAnswers() || quizCompleted || lastWasRescued();
}

// Includes the rescued questions, so it can be above zero in a quiz that was won.
int QZRQuizProgress::incorrecctAnswers() const {
  return Sum(previousQuestions, std::not_fn(&QZRQuestionHistory::answeredCorrectly));
}
int QZRQuizProgress::totalPointsGained() const {
  return Sum(previousQuestions, &QZRQuestionHistory::pointsGained);
}
int QZRQuizProgress::hintsUsedThisQuiz() const {
  return Sum(previousQuestions, &QZRQuestionHistory::hintsUsed);
}
bool QZRQuizProgress::freeHintWasUsedThisQuiz() const {
  return Sum(previousQuestions, &QZRQuestionHistory::freehintsused) > 0;
}
// Counts questions with a reroll, as the history keeps only a flag for each.
int QZRQuizProgress::rerollsUsedThisQuiz() const {
  return Sum(previousQuestions, &QZRQuestionHistory::rerollQuestionPowerUpUsed);
}
bool QZRQuizProgress::freeRerollWasUsedThisQuiz() const {
  return Sum(previousQuestions, &QZRQuestionHistory::freererollQuestionPowerUpUsed) > 0;
}
int QZRQuizProgress::extraLivesUsedThisQuiz() const {
  return Sum(previousQuestions, &QZRQuestionHistory::extraLivesUsed);
}
int QZRQuizProgress::expertHintWasUsed() const {
  return Sum(previousQuestions, &QZRQuestionHistory::expertAnswerUsed);
}
bool QZRQuizProgress::freeexpertHintWasUsed() const {
  return Sum(previousQuestions, &QZRQuestionHistory::freeexpertAnswerUsed) > 0;
}

// ---- rewards and tracking ----

int QZRQuizProgress::GetQuizBaseReward() const {
  const QZREcon& econ = QZREcon::Get();
  // The multiplier raises neither the fee of an event's quiz nor what it pays.
  const bool raised = econ.variableLevelCompleteRewardEnabled && !isEventQuiz();
  const int cost = raised ? econ.dynamicQuizEntryCost() : econ.defaultQuizEntryCost();
  // Rounds down, so a cost of 75 at a constant of 0.5 pays 37. A product from 0 up to just under 1
  // becomes 0 and falls through to the logged default.
  if (const auto reward = static_cast<int>(std::floor(econ.quizRewardConstant * cost)))
    return reward;
  Log::Error(Format(
      "Quiz Base Reward is being calcuated as zero. Defaulting to 50 as a failsafe. Check your "
      "knobs! Dynamic Entry Cost is enabled {0} and cost is {1}, Quiz Reward Constant is {2}",
      econ.variableLevelCompleteRewardEnabled, econ.dynamicQuizEntryCost(),
      econ.quizRewardConstant));
  return 50;
}

// The first value for a key stays; a second one is logged and dropped.
void QZRQuizProgress::InjectTrackingInfo(std::string_view key, Json value) {
  if (injectedTrackingInfo.Has(key))
    return Log::Error("Attempting to inject duplicate key of ", key, " to level compelte tracking");
  injectedTrackingInfo.Set(key, std::move(value));
}

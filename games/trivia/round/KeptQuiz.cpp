#include "games/trivia/round/KeptQuiz.h"

#include "app/due/Paid.h"
#include "app/player/CKeystash.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Clock.h"
#include "events/frame/WordGameEventsController.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>

static constexpr std::string_view kEntryMultiplierKey = "qzrEntryMultiplier";
static constexpr std::string_view kDailyKey = "qzrDaily";

static Paid EntryTo(bool event) {
  return Paid(event ? "event quiz" : "quiz");
}

static std::string_view QuizKey(bool event) {
  return event ? "qzrEventQuiz" : "qzrQuiz";
}

static std::string ChallengeKey(std::string_view id) {
  return Concat("qzrChallenge ", id);
}

static void Forget(bool event) {
  EntryTo(event).Had();
  CKeystash::DeleteKey(QuizKey(event));
}

// ---- the entry ----

bool KeptQuiz::Waits(bool event) {
  return EntryTo(event).held();
}

bool KeptQuiz::Enter(bool event, int fee, std::string_view source) {
  if (Waits(event)) return true;
  if (!EntryTo(event).Buy({fee, CurrencyType::credits, std::string(source)})) return false;
  if (!event) CKeystash::SetInt(kEntryMultiplierKey, QZRMainController::currentMultiplier());
  return true;
}

void KeptQuiz::UseEntryFor(bool event) {
  if (Waits(event) || !Waits(!event)) return;
  Forget(!event);
  Enter(event, 0, {});
}

void KeptQuiz::ChooseItsMultiplier() {
  if (Waits(false)) QZRMainController::SetCurrentMultiplier(CKeystash::GetInt(kEntryMultiplierKey));
}

// ---- the quiz ----

static bool HoldsPaidHelp(const QZRGameplayState& question) {
  return question.awaitsAnswer() && question.hintsUsed > question.freehintsUsed;
}

// Empty: it ends when it is left.
static std::string KeyOf(const QZRQuizProgress& quiz) {
  if (!quiz.friendChallenge.empty()) return ChallengeKey(quiz.friendChallenge);
  if (QZRMainController::IsPlayingQotd())
    return HoldsPaidHelp(quiz.currentGameplayState) ? ToText(kDailyKey) : "";
  return KeptQuiz::Waits(quiz.isEventQuiz()) ? ToText(QuizKey(quiz.isEventQuiz())) : "";
}

void KeptQuiz::Store(const QZRQuizProgress& quiz) {
  const std::string key = KeyOf(quiz);
  if (QZRMainController::IsPlayingQotd() && key.empty()) CKeystash::DeleteKey(kDailyKey);
  if (quiz.quizCompleted || key.empty()) return;
  CKeystash::SetString(key, Json()
                                .Set("subject", quiz.myData->subCategory)
                                .Set("question", quiz.currentQuestionData.questionID)
                                .Set("quiz", quiz.Encode())
                                .Write());
}

void KeptQuiz::End(const QZRQuizProgress& quiz) {
  if (!QZRMainController::Instance()->IsPlayingChallenge()) Forget(quiz.isEventQuiz());
}

// In another language than it began in there are other subjects, and the entry buys a new one.
static std::shared_ptr<QZRQuizProgress> ReadKept(std::string_view key, bool event) {
  const Json kept = CKeystash::GetJson(key);
  const std::string subject = kept["subject"].Text();
  QZRDataParser& bank = *QZRDataParser::Instance();
  if (std::ranges::none_of(bank.getAllSubCategories(),
                           [&](const auto& primary) { return primary.Has(subject); }))
    return nullptr;
  std::optional<QuestionData> question =
      bank.GetQuestionFromID({}, subject, kept["question"].Text());
  const auto data = question ? bank.LoadSubCategoryData(subject) : nullptr;
  if (!data) return nullptr;

  auto* const events = WordGameEventsController::Instance();
  std::shared_ptr<QZRQuizProgress> quiz = event && events ? events->GetEventQuiz(*data) : nullptr;
  if (!quiz) quiz = std::make_shared<QZRQuizProgress>(data);
  quiz->Decode(kept["quiz"]);
  question->imageSp = bank.GetQuestionImageFromID(question->category, question->questionID);
  quiz->currentQuestionData = *std::move(question);
  QZRGameplayState& state = quiz->currentGameplayState;
  const DateTime started = std::exchange(state.quizStartTime, DateTime());
  // A challenge is a race.
  if (quiz->previousQuestions.empty() && quiz->friendChallenge.empty())
    state.startedBefore = {};
  else if (started != DateTime())
    state.startedBefore = started;
  return quiz;
}

void KeptQuiz::EndChallenge(std::string_view id) {
  CKeystash::DeleteKey(ChallengeKey(id));
}

std::shared_ptr<QZRQuizProgress> KeptQuiz::Resume(bool event) {
  return Waits(event) ? ReadKept(QuizKey(event), event) : nullptr;
}

std::shared_ptr<QZRQuizProgress> KeptQuiz::ResumeChallenge(std::string_view id) {
  return ReadKept(ChallengeKey(id), false);
}

bool KeptQuiz::DailyWaits() {
  return CKeystash::HasKey(kDailyKey);
}

// Its clock stands still meanwhile, or a night would use up what was paid for.
std::shared_ptr<QZRQuizProgress> KeptQuiz::ResumeDaily() {
  std::shared_ptr<QZRQuizProgress> quiz = DailyWaits() ? ReadKept(kDailyKey, false) : nullptr;
  if (!quiz || quiz->previousQuestions.empty()) return quiz;
  const DateTime left = std::exchange(quiz->currentGameplayState.startedBefore, DateTime());
  if (Clock::ToLocal(left).date() == DateTimeCheat::Today()) return quiz;
  quiz->previousQuestions.clear();  // yesterday's second question is today's first
  quiz->quizProgressIndex = 0;
  return quiz;
}

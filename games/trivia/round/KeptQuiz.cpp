#include "games/trivia/round/KeptQuiz.h"

#include "app/due/Paid.h"
#include "app/player/CKeystash.h"
#include "events/frame/WordGameEventsController.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>

static constexpr std::string_view kEntryMultiplierKey = "qzrEntryMultiplier";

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

void KeptQuiz::Store(const QZRQuizProgress& quiz) {
  const bool event = quiz.isEventQuiz(), challenge = !quiz.friendChallenge.empty();
  const bool entered = challenge || (!QZRMainController::IsPlayingQotd() && Waits(event));
  if (quiz.quizCompleted || !entered) return;
  CKeystash::SetString(challenge ? ChallengeKey(quiz.friendChallenge) : QuizKey(event),
                       Json()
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

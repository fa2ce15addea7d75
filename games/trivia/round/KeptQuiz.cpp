#include "games/trivia/round/KeptQuiz.h"

#include "app/due/Paid.h"
#include "app/player/CKeystash.h"
#include "app/player/GameInPlay.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Clock.h"
#include "events/frame/WordGameEventsController.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>
#include <functional>
#include <optional>

static constexpr std::string_view kEntryMultiplierKey = "qzrEntryMultiplier";

static Paid EntryTo(bool event) {
  return Paid(event ? "event quiz" : "quiz");
}

namespace {

// A quiz in this language, and what has been paid in it.
struct Place : GameInPlay {
  explicit Place(std::string_view key)
      : GameInPlay(key, In::kOneLanguage, Form::kEnciphered), cost(Key()) {}

  Paid cost;
};

Place PlaceOf(bool event) {
  return Place(event ? "qzrEventQuiz" : "qzrQuiz");
}

Place PlaceOfChallenge(std::string_view id) {
  return Place(Concat("qzrChallenge ", id));
}

Place PlaceOfDaily() {
  return Place("qzrDaily");
}

// Before it has begun, too.
Place PlaceOf(const QZRQuizProgress* quiz) {
  if (QZRMainController::IsPlayingQotd()) return PlaceOfDaily();
  if (quiz && !quiz->friendChallenge.empty()) return PlaceOfChallenge(quiz->friendChallenge);
  return PlaceOf(quiz && quiz->isEventQuiz());
}

}  // namespace

// ---- the entry ----

// The quiz has taken it over, once it has begun.
static Paid CostOf(bool event) {
  const Place place = PlaceOf(event);
  return place.Waits() ? place.cost : EntryTo(event);
}

bool KeptQuiz::Waits(bool event) {
  return PlaceOf(event).Waits() || EntryTo(event).held();
}

bool KeptQuiz::Enter(bool event, int fee, std::string_view source) {
  if (Waits(event)) return true;
  const Price entry{.amount = fee, .source = std::string(source), .animated = true};
  if (!EntryTo(event).Buy(entry)) return false;
  if (!event) CKeystash::SetInt(kEntryMultiplierKey, QZRMainController::currentMultiplier());
  return true;
}

void KeptQuiz::UseEntryFor(bool event) {
  if (Waits(event) || !Waits(!event)) return;
  const Place before = PlaceOf(!event);
  const Paid cost = CostOf(!event);
  if (!event) {                            // the event is over or gone, but not what he has begun
    QZREcon::Get().PlayWithMultiplier(0);  // no event's entry pays for another
    if (before.Waits()) PlaceOf(false).Keep(before.Read().Write());
  }
  cost.GoesInto(CostOf(event));
  before.Waits() ? before.End() : EntryTo(!event).Begin();
  Enter(event, 0, {});
}

bool KeptQuiz::ChargeHelp(const Price& price) {
  if (!price.Charge()) return false;
  PlaceOf(QZRMainController::getCurrentGame()).cost.HasCost(price);
  return true;
}

void KeptQuiz::ChooseItsMultiplier() {
  if (EntryTo(false).held())
    QZREcon::Get().PlayWithMultiplier(CKeystash::GetInt(kEntryMultiplierKey));
}

// ---- the quiz ----

static bool HoldsPaidHelp(const QZRGameplayState& question) {
  return question.awaitsAnswer() && question.hintsUsed > question.freehintsUsed;
}

// Else it ends when it is left.
static bool IsKept(const QZRQuizProgress& quiz) {
  if (QZRMainController::IsPlayingQotd()) return HoldsPaidHelp(quiz.currentGameplayState);
  return !quiz.friendChallenge.empty() || KeptQuiz::Waits(quiz.isEventQuiz());
}

// For a new version that calls its subject otherwise, or has it no more. Pictures go with it.
static std::string NextQuestions(const QZRQuizProgress& quiz) {
  constexpr size_t kOfEachDifficulty = 4;
  auto& seen = QZRDataParser::Progress().GetSubCatProgress(quiz.quizCategory).seenQuestions;
  std::string lines;
  for (auto [difficulty, questions] : quiz.myData->questionData) {
    std::ranges::rotate(questions, questions.begin() + seen[difficulty] % questions.size());
    std::erase_if(questions, std::mem_fn(&QuestionData::isPictured));
    for (size_t i = 0; i < std::min(questions.size(), kOfEachDifficulty); ++i)
      lines += questions[i].ToLine() + "\n";
  }
  return lines;
}

// Once it has begun, the entry has bought it, whatever is entered in another language.
void KeptQuiz::Store(const QZRQuizProgress& quiz) {
  const Place place = PlaceOf(&quiz);
  if (quiz.quizCompleted) return;
  if (!IsKept(quiz)) return place.End();
  if (!QZRMainController::Instance()->IsPlayingChallenge() && !place.Waits()) {
    EntryTo(quiz.isEventQuiz()).GoesInto(place.cost);
    EntryTo(quiz.isEventQuiz()).Begin();
  }
  place.Keep(Json()
                 .Set("subject", quiz.myData->subCategory)
                 .Set("line", quiz.currentQuestionData.ToLine())
                 .Set("next", NextQuestions(quiz))
                 .Set("quiz", quiz.Encode())
                 .Write());
}

void KeptQuiz::End(const QZRQuizProgress& quiz) {
  PlaceOf(&quiz).End();
}

static std::shared_ptr<QZRSubCategoryData> SubjectOf(const Json& kept) {
  const std::string subject = kept["subject"].Text();
  QZRDataParser& bank = *QZRDataParser::Instance();
  if (bank.HasSubCategory(subject)) return bank.LoadSubCategoryData(subject);
  bank.playerPersistance->GetSubCatProgress(subject).seenQuestions.clear();  // they were left out
  return std::make_shared<QZRSubCategoryData>(kept["next"].Text(), subject);
}

// As he has seen it. But a picture is today's.
static std::optional<QuestionData> QuestionOf(const Json& kept) {
  std::optional<QuestionData> seen = QuestionData::FromLine(kept["line"].Text());
  if (!seen || !seen->isPictured()) return seen;
  const std::string subject = kept["subject"].Text();
  QZRDataParser& bank = *QZRDataParser::Instance();
  seen = bank.GetQuestionFromID({}, subject, seen->questionID);
  if (seen) seen->imageSp = bank.GetQuestionImageFromID(seen->category, seen->questionID);
  return seen;
}

// They may be others now: as many stay open as help has left, first those that he knows.
static void OpenAnswersOf(const QuestionData& question, QZRGameplayState& state) {
  std::vector<std::string>& open = state.activeButtons;
  if (open.empty()) return;
  std::vector<std::string> answers = question.incorrectAnswers;
  std::ranges::stable_partition(
      answers, [&](const auto& answer) { return std::ranges::count(open, answer) > 0; });
  answers.resize(open.size() - 1);
  answers.push_back(question.answer);
  open = std::move(answers);
  auto& advice = state.expertHintedAnswers;
  if (!advice.empty() && !advice.contains(question.answer))
    advice = {{question.answer, advice.begin()->second}};
}

static std::shared_ptr<QZRQuizProgress> Read(const Json& kept, bool event) {
  const auto data = SubjectOf(kept);
  if (!data || data->questionCount() == 0) return nullptr;

  auto* const events = WordGameEventsController::Instance();
  std::shared_ptr<QZRQuizProgress> quiz = event && events ? events->GetEventQuiz(*data) : nullptr;
  if (!quiz) quiz = std::make_shared<QZRQuizProgress>(data);
  const int level = quiz->quizLevel;
  quiz->Decode(kept["quiz"]);
  // He may have got further in another language meanwhile.
  if (quiz->friendChallenge.empty()) quiz->quizLevel = level;
  QZRGameplayState& state = quiz->currentGameplayState;
  if (std::optional<QuestionData> question = QuestionOf(kept))
    quiz->currentQuestionData = *std::move(question);
  else if (!state.hasSelectedAnswer())
    quiz->GetNextQuestion(true);  // in its place
  OpenAnswersOf(quiz->currentQuestionData, state);
  const DateTime started = std::exchange(state.quizStartTime, DateTime());
  // A challenge is a race.
  if (quiz->previousQuestions.empty() && quiz->friendChallenge.empty())
    state.startedBefore = {};
  else if (started != DateTime())
    state.startedBefore = started;
  return quiz;
}

static auto Reader(bool event = false) {
  return [event](const Json& kept) { return Read(kept, event); };
}

std::shared_ptr<QZRQuizProgress> KeptQuiz::Resume(bool event) {
  const Place place = PlaceOf(event);
  if (!place.Waits()) return nullptr;
  const auto quiz = place.Resume(Reader(event));
  if (!quiz)
    Enter(event, 0, {});  // what was paid for it is good for another one
  else if (!event)
    QZREcon::Get().PlayWithMultiplier(quiz->starMultiplierIndex);
  return quiz;
}

bool KeptQuiz::ChallengeWaits(std::string_view id) {
  return PlaceOfChallenge(id).Waits();
}

std::shared_ptr<QZRQuizProgress> KeptQuiz::ResumeChallenge(std::string_view id) {
  return PlaceOfChallenge(id).Resume(Reader());
}

void KeptQuiz::EndChallenge(std::string_view id) {
  PlaceOfChallenge(id).End();
}

bool KeptQuiz::DailyWaits() {
  return PlaceOfDaily().Waits();
}

// Its clock stands still meanwhile, or a night would use up what was paid for.
std::shared_ptr<QZRQuizProgress> KeptQuiz::ResumeDaily() {
  const std::shared_ptr<QZRQuizProgress> quiz = PlaceOfDaily().Resume(Reader());
  if (!quiz || quiz->previousQuestions.empty()) return quiz;
  const DateTime left = std::exchange(quiz->currentGameplayState.startedBefore, DateTime());
  if (Clock::ToLocal(left).date() == DateTimeCheat::Today()) return quiz;
  quiz->previousQuestions.clear();  // yesterday's second question is today's first
  quiz->quizProgressIndex = 0;
  return quiz;
}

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
                 .Set("quiz", quiz.Encode())
                 .Write());
}

void KeptQuiz::End(const QZRQuizProgress& quiz) {
  PlaceOf(&quiz).End();
}

static std::shared_ptr<QZRQuizProgress> Read(const Json& kept, bool event) {
  QZRDataParser& bank = *QZRDataParser::Instance();
  const std::string subject = kept["subject"].Text();
  std::optional<QuestionData> question = QuestionData::FromLine(kept["line"].Text());
  if (!question || !bank.HasSubCategory(subject)) return nullptr;  // a new version may lack it
  const auto data = bank.LoadSubCategoryData(subject);
  if (!data || data->questionCount() == 0) return nullptr;

  auto* const events = WordGameEventsController::Instance();
  std::shared_ptr<QZRQuizProgress> quiz = event && events ? events->GetEventQuiz(*data) : nullptr;
  if (!quiz) quiz = std::make_shared<QZRQuizProgress>(data);
  const int level = quiz->quizLevel;
  quiz->Decode(kept["quiz"]);
  // He may have got further in another language meanwhile.
  if (quiz->friendChallenge.empty()) quiz->quizLevel = level;
  QZRGameplayState& state = quiz->currentGameplayState;
  question->imageSp = bank.GetQuestionImageFromID(question->category, question->questionID);
  quiz->currentQuestionData = *std::move(question);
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

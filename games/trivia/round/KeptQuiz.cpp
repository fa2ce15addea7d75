#include "games/trivia/round/KeptQuiz.h"

#include "app/due/Paid.h"
#include "app/player/CKeystash.h"
#include "app/player/GameInPlay.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Clock.h"
#include "events/frame/WordGameEventsController.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>
#include <optional>

static constexpr std::string_view kEntryMultiplierKey = "qzrEntryMultiplier";

static Paid EntryTo(bool event) {
  return Paid(event ? "event quiz" : "quiz");
}

static GameInPlay Place(std::string_view key) {
  return GameInPlay(key, GameInPlay::In::kOneLanguage, GameInPlay::Form::kEnciphered);
}
static const GameInPlay daily = Place("qzrDaily");

static GameInPlay PlaceOf(bool event) {
  return Place(event ? "qzrEventQuiz" : "qzrQuiz");
}

static GameInPlay PlaceOfChallenge(std::string_view id) {
  return Place(Concat("qzrChallenge ", id));
}

static void Forget(bool event) {
  PlaceOf(event).Waits() ? PlaceOf(event).End() : EntryTo(event).Begin();
  EntryTo(event).End();
}

// ---- the entry ----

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
  EntryTo(!event).GoesInto(EntryTo(event));
  Forget(!event);
  Enter(event, 0, {});
}

void KeptQuiz::ChooseItsMultiplier() {
  if (EntryTo(false).held())
    QZRMainController::SetCurrentMultiplier(CKeystash::GetInt(kEntryMultiplierKey));
}

// ---- the quiz ----

static bool HoldsPaidHelp(const QZRGameplayState& question) {
  return question.awaitsAnswer() && question.hintsUsed > question.freehintsUsed;
}

// None: it ends when it is left.
static std::optional<GameInPlay> PlaceOf(const QZRQuizProgress& quiz) {
  if (!quiz.friendChallenge.empty()) return PlaceOfChallenge(quiz.friendChallenge);
  if (QZRMainController::IsPlayingQotd())
    return HoldsPaidHelp(quiz.currentGameplayState) ? std::optional(daily) : std::nullopt;
  return KeptQuiz::Waits(quiz.isEventQuiz()) ? std::optional(PlaceOf(quiz.isEventQuiz()))
                                             : std::nullopt;
}

// Once it has begun, the entry has bought it, whatever is entered in another language.
void KeptQuiz::Store(const QZRQuizProgress& quiz) {
  const std::optional<GameInPlay> place = PlaceOf(quiz);
  if (QZRMainController::IsPlayingQotd() && !place) daily.End();
  if (quiz.quizCompleted || !place) return;
  if (!QZRMainController::Instance()->IsPlayingChallenge() && !place->Waits())
    EntryTo(quiz.isEventQuiz()).Begin();
  place->Keep(Json()
                  .Set("subject", quiz.myData->subCategory)
                  .Set("line", quiz.currentQuestionData.ToLine())
                  .Set("quiz", quiz.Encode())
                  .Set("entered", true)
                  .Write());
}

void KeptQuiz::End(const QZRQuizProgress& quiz) {
  if (!QZRMainController::Instance()->IsPlayingChallenge()) Forget(quiz.isEventQuiz());
}

static std::shared_ptr<QZRQuizProgress> Read(const Json& kept, bool event) {
  const std::string subject = kept["subject"].Text();
  QZRDataParser& bank = *QZRDataParser::Instance();
  if (std::ranges::none_of(bank.getAllSubCategories(),
                           [&](const auto& primary) { return primary.Has(subject); }))
    return nullptr;
  // As he has seen it: a new version may have mended it, or have it no more.
  std::optional<QuestionData> question = QuestionData::FromLine(kept["line"].Text());
  if (!question)  // until 1.0.0
    question = bank.GetQuestionFromID({}, subject, kept["question"].Text());
  const auto data = question ? bank.LoadSubCategoryData(subject) : nullptr;
  if (!data) return nullptr;

  auto* const events = WordGameEventsController::Instance();
  std::shared_ptr<QZRQuizProgress> quiz = event && events ? events->GetEventQuiz(*data) : nullptr;
  if (!quiz) quiz = std::make_shared<QZRQuizProgress>(data);
  const int level = quiz->quizLevel;
  quiz->Decode(kept["quiz"]);
  // He may have got further in another language meanwhile.
  if (quiz->friendChallenge.empty()) quiz->quizLevel = level;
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

static auto Reader(bool event = false) {
  return [event](const Json& kept) { return Read(kept, event); };
}

std::shared_ptr<QZRQuizProgress> KeptQuiz::Resume(bool event) {
  const GameInPlay place = PlaceOf(event);
  if (!place.Waits()) return nullptr;
  if (!place.Read().Has("entered")) EntryTo(event).Begin();  // held to the end until 1.0.0
  const auto quiz = place.Resume(Reader(event));
  if (!quiz)
    Enter(event, 0, {});  // what was paid for it is good for another one
  else if (!event)
    QZRMainController::SetCurrentMultiplier(quiz->starMultiplierIndex);
  return quiz;
}

std::shared_ptr<QZRQuizProgress> KeptQuiz::ResumeChallenge(std::string_view id) {
  return PlaceOfChallenge(id).Resume(Reader());
}

void KeptQuiz::EndChallenge(std::string_view id) {
  PlaceOfChallenge(id).End();
}

bool KeptQuiz::DailyWaits() {
  return daily.Waits();
}

// Its clock stands still meanwhile, or a night would use up what was paid for.
std::shared_ptr<QZRQuizProgress> KeptQuiz::ResumeDaily() {
  const std::shared_ptr<QZRQuizProgress> quiz = daily.Resume(Reader());
  if (!quiz || quiz->previousQuestions.empty()) return quiz;
  const DateTime left = std::exchange(quiz->currentGameplayState.startedBefore, DateTime());
  if (Clock::ToLocal(left).date() == DateTimeCheat::Today()) return quiz;
  quiz->previousQuestions.clear();  // yesterday's second question is today's first
  quiz->quizProgressIndex = 0;
  return quiz;
}

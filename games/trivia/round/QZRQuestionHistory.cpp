/*
 * Freezes the state of a question at the moment it ends and turns the record into tracking data
 * and debug text. The constructor copies what it needs out of the round's state and the question,
 * so the record no longer depends on either. Everything after that only reads its fields.
 * Correctness and the use of a life or hint are derived from stored numbers on each call.
 */
#include "games/trivia/round/QZRQuestionHistory.h"

#include "app/support/DateTimeCheat.h"
#include "games/trivia/bank/QuestionData.h"
#include "games/trivia/round/QZRGameplayState.h"

// Lists each data member of the record, so a new field belongs here as well as in the constructor.
DESCRIBE(QZRQuestionHistory) {
  FIELDS(_questionID, questionDifficulty, extraLivesUsed, hintsUsed, freehintsused,
         rerollQuestionPowerUpUsed, freererollQuestionPowerUpUsed, pointsGained, ranOutOfTime,
         extraLifePurchased, expertAnswerUsed, freeexpertAnswerUsed, questionMaxDuration,
         questionStartTime, questionEndTime);
}

// Build this once the answer and its points are settled and before the state is reset: the end
// time is taken here, and a state without a selected answer is recorded as having run out of time.
QZRQuestionHistory::QZRQuestionHistory(const QZRGameplayState& state, const QuestionData& question)
    : _questionID(question.questionID),
      questionDifficulty(question.difficulty),
      extraLivesUsed(state.extraLivesUsed),
      hintsUsed(state.hintsUsed),
      freehintsused(state.freehintsUsed),
      rerollQuestionPowerUpUsed(state.rerollQuestionPowerupUsed),
      freererollQuestionPowerUpUsed(state.freererollQuestionPowerupUsed),
      pointsGained(state.pointsEarned),
      ranOutOfTime(state.selectedAnswer == QZRGameplayState::kNoAnswer),
      extraLifePurchased(state.extraLifePurchased),
      expertAnswerUsed(!state.expertHintedAnswers.empty()),
      freeexpertAnswerUsed(state.freeExpertAnswer),
      questionMaxDuration(state.quizDuration),
      questionStartTime(state.quizStartTime),
      questionEndTime(DateTimeCheat::UtcNow()) {}

// A difference of zero or less, as when the clock was set back, gives the full allowed time
// instead. Start 12:00:05 and end 12:00:12 give 7; an end before the start gives
// questionMaxDuration.
float QZRQuestionHistory::questionTimeTaken() const {
  const auto seconds = static_cast<float>((questionEndTime - questionStartTime).totalSeconds());
  return seconds > 0 ? seconds : questionMaxDuration;
}

// Hints and extra lives go out as yes or no, not as counts: two hints are sent as true. Times are
// left out.
Json QZRQuestionHistory::GetTrackingData() const {
  return Json()
      .Set("Question ID", _questionID)
      .Set("Difficulty", questionDifficulty)
      .Set("Correct", answeredCorrectly())
      .Set("Hint Used", hintUsed())
      .Set("Free Hint Used", freehintUsed())
      .Set("Reroll Used", rerollQuestionPowerUpUsed)
      .Set("Free Reroll Used", freererollQuestionPowerUpUsed)
      .Set("Extra Life Used", extraLifeUsed())
      .Set("Stars Earned", pointsGained)
      .Set("Extra Life Purchased", extraLifePurchased)
      .Set("Expert Answer Used", expertAnswerUsed)
      .Set("Free Expert Used", freeexpertAnswerUsed);
}

std::string QZRQuestionHistory::ToString() const {
  std::string text;
  // Takes the value as a template parameter, so counts, flags, floats and dates share one path.
  const auto line = [&text](std::string_view name, const auto& value) {
    text += Concat(name, value, "\n");
  };
  line("Extra life used? ", extraLifeUsed());
  line("hints used? ", hintsUsed);
  line("free hints used ?", freehintsused);
  line("rerolls used? ", rerollQuestionPowerUpUsed);
  line("free rerolls used? ", freererollQuestionPowerUpUsed);
  line("points gained? ", pointsGained);
  line("answered correctly? ", answeredCorrectly());
  line("q max duration? ", questionMaxDuration);
  line("q start time? ", questionStartTime);
  line("q end time? ", questionEndTime);
  line("q time taken? ", questionTimeTaken());
  line("Expert Answer Used? ", expertAnswerUsed);
  line("Free Expert Used? ", freeexpertAnswerUsed);
  return text;
}

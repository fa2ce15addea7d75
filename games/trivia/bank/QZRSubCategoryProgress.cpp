/*
 * Holds the counters of one subcategory and turns them into JSON text and back. Questions seen are
 * kept as a count per difficulty, not by ID.
 */
#include "games/trivia/bank/QZRSubCategoryProgress.h"

#include "engine/data/Json.h"

#include <algorithm>
#include <utility>

int QZRSubCategoryProgress::totalQuestionsSeen() const {
  int total = 0;
  for (const auto& [difficulty, seen] : seenQuestions) total += seen;
  return total;
}

// Counts are cleared only if the subcategory was finished, so a second call changes nothing.
// Crowns and rank stay.
void QZRSubCategoryProgress::Reopen() {
  if (std::exchange(isFinished, false)) seenQuestions.clear();
}

std::string QZRSubCategoryProgress::encode() const {
  // An empty object keeps "progress" in the record even when nothing was seen; without that member
  // decode would ignore the crowns and rank too.
  Json progress = Json::EmptyObject();
  for (const auto& [difficulty, seen] : seenQuestions) progress.Set(ToText(difficulty), seen);
  return Json()
      .Set("incorrect", incorrectQuestions)
      .Set("progress", progress)
      .Set("completedQuiz", quizzesComplete)
      .Set("crowns", crownsCollected)
      .Set("rank", rank)
      .Set("rankProgress", rankProgress)
      .Set("finished", isFinished)
      .Write();
}

void QZRSubCategoryProgress::decode(std::string_view data) {
  const Json record = Json::Parse(data).value_or(Json());
  if (!record.Has("progress")) return;
  for (const auto& [name, seen] : record["progress"].Members())
    if (int difficulty = 0; FromText(name, difficulty))
      seenQuestions[difficulty] = std::max(0, seen.Int());
  crownsCollected = record["crowns"].Int();

  // Records grew over the versions: where one field is missing, so are all later ones.
  const auto read = [&](std::string_view name, auto& value) {
    return FromText(record[name].Text(), value);
  };
  // The chain stops at the first field that fails: without "finished", rank and rankProgress keep
  // their former values.
  if (read("incorrect", incorrectQuestions) && read("completedQuiz", quizzesComplete) &&
      read("finished", isFinished) && read("rank", rank))
    read("rankProgress", rankProgress);
}

/*
 * Turns the tab-separated text of one subcategory into questions grouped by difficulty, and a
 * question back into such a line. The constructor splits the text, FromLine reads each line, and
 * the result is appended to the group of its difficulty. File order is kept within a group,
 * because a player's count of seen questions serves as the index of the next one.
 */
#include "games/trivia/bank/QuestionData.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "games/trivia/bank/QZRDataParser.h"

#include <algorithm>

std::optional<QuestionData> QuestionData::FromLine(std::string_view line) {
  using Column = QZRDataParser::QZRDataIndexing;
  const std::vector<std::string> fields = Split(line, "\t");
  // The right answer is the last field that must be there, so a line needs eight fields; the
  // tidbit after it may be absent.
  if (fields.size() <= Column::correct) return std::nullopt;
  QuestionData read{.questionID = fields[Column::questionID],
                    .category = fields[Column::subCategory],
                    .question = fields[Column::question],
                    .answer = fields[Column::correct],
                    .incorrectAnswers = {fields[Column::incorrect1], fields[Column::incorrect2],
                                         fields[Column::incorrect3]}};
  FromText(fields[Column::difficulty], read.difficulty);
  // Anything harder counts as the hardest: a 5 is filed under 3, and ToLine then writes 3.
  read.difficulty = std::min(read.difficulty, kHardest);
  if (fields.size() > Column::tidbit) read.factoid = fields[Column::tidbit];
  return read;
}

// Keeps the column order that FromLine reads, with the wrong answers before the right one. The
// last tab is left out when there is no tidbit.
std::string QuestionData::ToLine() const {
  const std::string line = Concat(questionID, "\t", category, "\t", difficulty, "\t", question,
                                  "\t", Join(incorrectAnswers, "\t"), "\t", answer);
  return factoid ? Concat(line, "\t", *factoid) : line;
}

std::string QuestionData::ToString() const {
  return Format("question : {0}\nanswer : {1}\nincorrect answers\n{2}", question, answer,
                JsonList(incorrectAnswers).WritePretty());
}

QZRSubCategoryData::QZRSubCategoryData(std::string_view file, std::string_view subCategory)
    : subCategory(subCategory) {
  // A line end of "\r\n" becomes two breaks, and the empty line between them is dropped by the
  // length check.
  for (const std::string& line : Split(Replace(file, "\r", "\n"), "\n")) {
    if (line.size() < 2) continue;
    std::optional<QuestionData> question = QuestionData::FromLine(line);
    // One bad line costs only that question; the rest of the file is still read.
    if (!question) {
      Log::Error("Skipped a question of ", subCategory, " that lacks fields: ", line);
      continue;
    }
    auto group = std::ranges::find(questionData, question->difficulty, &Group::difficulty);
    // insert returns the new group, so both cases go on with a valid iterator. A group is made
    // only when a question is ready for it, which keeps every group filled.
    if (group == questionData.end()) group = questionData.insert(group, {question->difficulty, {}});
    group->questions.push_back(std::move(*question));
  }
}

// The pointer leads into questionData and lasts only as long as that is neither changed nor
// destroyed.
const std::vector<QuestionData>* QZRSubCategoryData::OfDifficulty(int difficulty) const {
  const auto group = std::ranges::find(questionData, difficulty, &Group::difficulty);
  return group == questionData.end() ? nullptr : &group->questions;
}

const QuestionData* QZRSubCategoryData::Find(std::string_view id) const {
  for (const Group& group : questionData)
    for (const QuestionData& found : group.questions)
      if (found.questionID == id) return &found;
  return nullptr;
}

int QZRSubCategoryData::questionCount() const {
  size_t count = 0;
  for (const Group& group : questionData) count += group.questions.size();
  return static_cast<int>(count);
}

#pragma once
// One question, and all questions of a subcategory by difficulty, as they are read from its file.
// A line of such a file has these fields, with tabs between them:
//
//   id   subcategory   difficulty   question   wrong   wrong   wrong   right   tidbit

#include "engine/draw/Sprite.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct QuestionData {
  static constexpr int kHardest = 3;
  static std::optional<QuestionData> FromLine(std::string_view line);  // none: fields are missing

  std::string questionID;  // unique in its subcategory
  std::string category;
  int difficulty = 0;
  std::string question;
  std::string answer;
  std::vector<std::string> incorrectAnswers;  // three
  std::optional<std::string> factoid;
  SpriteRef imageSp;  // of a picture question, once it is handed out

  std::string ToLine() const;
  std::string ToString() const;
};

class QZRSubCategoryData {
 public:
  QZRSubCategoryData(std::string_view file, std::string_view subCategory);

  struct Group {
    int difficulty;
    std::vector<QuestionData> questions;  // as in the file
  };
  std::string subCategory;
  std::vector<Group> questionData;  // as the difficulties first occur; none is empty

  const std::vector<QuestionData>* OfDifficulty(int difficulty) const;  // none without any
  const QuestionData* Find(std::string_view id) const;
  int questionCount() const;
};

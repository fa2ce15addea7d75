#pragma once
// The levels of the picture quiz: their list, a level that is ready to be played, and how many
// letters it offers.

#include "engine/data/Decimal.h"
#include "engine/draw/Texture.h"

#include <string>
#include <vector>

namespace KVQ::Minigames::ImageQuiz {

struct QuizLevelData {
  std::string word, imageUrl;
};

struct QuizUserData {
  std::vector<int> usedLevels;  // places in the list
};

class ImageQuizLevelInfo {
 public:
  std::string word;  // upper case
  int numberOfLetterButtons = 0;
  TextureRef imageTexture;

  const std::string& LetterPool();  // the word, then other letters; the same each time
  std::string ToString();
  static const std::string& GetLetterFrequency();  // each letter as often as English has it
  static char AnyLetter();

 private:
  std::string _letterPool;
};

struct ImageQuizEcon {
  static int GetAmountOfLetterButtons(int gameLevel);
  static Decimal HintCost();
};

// The list is copied to the device once and read from there ever after, so that the places of the
// words played keep their meaning when an update brings another list.
struct ImageQuizDataParser {
  static constexpr std::string_view LEVELDATA_FILENAME = "image_quiz_data",
                                    LEVELDATA_PP_SAVED = "PP_image_quiz_saved";
  static constexpr size_t LEVELDATA_COLUMNS = 3;

  static std::vector<QuizLevelData> LoadData();
  static std::vector<QuizLevelData> Parse(std::string_view text);
  static std::vector<std::string> CSVLineParser(std::string_view line);
};

}  // namespace KVQ::Minigames::ImageQuiz

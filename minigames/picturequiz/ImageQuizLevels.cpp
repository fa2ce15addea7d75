/*
 * Turns the word list into level data and works out what a level offers: its letters, how many
 * keys it has and what a hint costs. LoadData prefers the copy on the device and falls back on the
 * packaged list; either text goes through Parse, which has CSVLineParser cut each line and keeps
 * the rows that fit. A level's letter pool is made when first asked for and then kept.
 */
#include "minigames/picturequiz/ImageQuizLevels.h"

#include "app/player/Prefs.h"
#include "engine/data/Files.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/spelling/Keys.h"
#include "minigames/frame/spelling/SpellingRules.h"
#include "net/downloads/ImageRequest.h"

#include <algorithm>

namespace KVQ::Minigames::ImageQuiz {

// Each letter stands in the string as many times as its weight, 220 times A, then 40 times B, so
// an even pick of one character in AnyLetter is a weighted pick of a letter.
const std::string& ImageQuizLevelInfo::GetLetterFrequency() {
  static const std::string letters = [] {
    constexpr int kWeights[] = {220, 40,  75, 114, 343, 60,  54,  164, 188, 4,  20, 108, 65,
                                182, 202, 52, 2,   161, 171, 244, 74,  26,  63, 4,  53,  2};
    std::string all;
    // Weights meet letters by position alone, so the table must keep 26 entries in the order A to
    // Z.
    for (char letter = 'A'; const int weight : kWeights) all.append(weight, letter++);
    return all;
  }();
  return letters;
}

char ImageQuizLevelInfo::AnyLetter() {
  return Random().Pick(GetLetterFrequency());
}

// Set word and numberOfLetterButtons before the first call, because later changes do not reach a
// pool already filled. ToString calls this too, so even printing a level fixes its letters.
const std::string& ImageQuizLevelInfo::LetterPool() {
  if (_letterPool.empty()) _letterPool = FillKeys(word, numberOfLetterButtons, AnyLetter);
  return _letterPool;
}

std::string ImageQuizLevelInfo::ToString() {
  return Format("word:{0}, numOfLetterButtons: {1}, | letterPool:{2}", word, numberOfLetterButtons,
                LetterPool());
}

int ImageQuizEcon::GetAmountOfLetterButtons(int gameLevel) {
  return SpellingRules::GetKeyboardLetterNumByLevel(gameLevel);
}

Decimal ImageQuizEcon::HintCost() {
  const MinigameManager* const session = MinigameManager::Instance();
  return session ? session->GetCurrentHintCost() : Decimal(120);
}

// ---- the list ----

std::vector<QuizLevelData> ImageQuizDataParser::LoadData() {
  const std::string copy = Concat(ImageRequest::StoragePath(), "/", LEVELDATA_FILENAME);
  // A copy that is unreadable or gives no levels falls through to the packaged list, which is then
  // written again.
  if (Prefs::HasKey(LEVELDATA_PP_SAVED)) {
    std::vector<QuizLevelData> levels = Parse(Files::Read(copy).value_or(""));
    if (!levels.empty()) return levels;
  }
  const std::string list =
      Resources::Text(Concat("minigames/ImageQuiz/", LEVELDATA_FILENAME)).value_or("");
  // The mark is set only after the write has succeeded, so a failed one is tried again at the next
  // load.
  if (Files::MakeFolder(ImageRequest::StoragePath()) && Files::Write(copy, list))
    Prefs::SetInt(LEVELDATA_PP_SAVED, 1);
  return Parse(list);
}

// A word names a file and ends an address, so it is letters and nothing else.
static bool IsWord(std::string_view text) {
  return !text.empty() && std::ranges::all_of(ToUpper(text), [](char letter) {
    return letter >= 'A' && letter <= 'Z';
  });
}

std::vector<QuizLevelData> ImageQuizDataParser::Parse(std::string_view text) {
  std::vector<QuizLevelData> levels;
  const std::vector<std::string> lines = Split(text, "\n");
  // Starts at 1 to pass over the first line, which holds no level.
  for (size_t line = 1; line < lines.size(); ++line) {
    const std::vector<std::string> fields = CSVLineParser(lines[line]);
    // The third field must be there but is not kept. IsWord tests an upper-case copy, so the word
    // itself is stored in the case the list gives it.
    if (fields.size() == LEVELDATA_COLUMNS && IsWord(fields[0]))
      levels.push_back({fields[0], fields[1]});
  }
  return levels;
}

// A comma parts two fields only when an even number of quotes lies ahead of it. In CAT,"a,b",x the
// commas have 2, 1 and 0 quotes ahead, so the middle one stays and the fields are CAT, a,b and x.
std::vector<std::string> ImageQuizDataParser::CSVLineParser(std::string_view line) {
  std::vector<std::string> fields(1);
  auto quotesAhead = std::ranges::count(line, '"');
  for (const char letter : line) {
    quotesAhead -= letter == '"';
    if (letter == ',' && quotesAhead % 2 == 0)
      fields.emplace_back();
    else
      fields.back() += letter;
  }
  for (std::string& field : fields) {
    field.erase(0, field.find_first_not_of(" \""));
    // The carriage return goes first because it stands behind the closing quote at the end of a
    // line; the other way round that quote would stay.
    for (const char last : {'\r', '"'}) field.erase(field.find_last_not_of(last) + 1);
  }
  return fields;
}

}  // namespace KVQ::Minigames::ImageQuiz

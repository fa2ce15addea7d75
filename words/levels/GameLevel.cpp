#include "words/levels/GameLevel.h"

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/RandomSet.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"

#include <algorithm>
#include <limits>

static constexpr std::string_view kBetweenWords = "|";
static constexpr std::string_view kBetweenFields = "#";

std::string GameLevel::CurrentLanguage() {
  return App::getBehavior()->metaGameBehavior->GetCurrentLanguage();
}

void GameLevel::SetLevelName(std::string_view name) {
  lvlName = name;
  if (!name.empty() && !FromText(name, levelIndex)) levelIndex = 0;
}

GameLevel::Words GameLevel::GetLevelProgress() const {
  if (levelProgress.empty()) return {};
  return {levelProgress.begin() + 1, levelProgress.end()};
}

// ---- JSON ----

// What a level does not have is null.
static Json TextOrNull(const std::string& text) {
  return text.empty() ? Json() : Json(text);
}

std::string GameLevel::ToJSON() {
  language = CurrentLanguage();
  Json progress = Json::EmptyArray();
  for (const std::string& line : levelProgress) progress.Add(line);
  return Json()
      .Set("word", word)
      .Set("answers", answers)
      .Set("extraWords", extraWords)
      .Set("levelName", lvlName)
      .Set("playerLevel", playerLevel)
      .Set("coords", TextOrNull(coords))
      .Set("gridSize", TextOrNull(gridSize))
      .Set("completed", completed)
      .Set("availExtraReq", TextOrNull(availExtraReq))
      .Set("avgCompletionTime", avgCompletionTime)
      .Set("levelProgress", progress)
      .Set("wordsCount", actualWordCount)
      .Set("isChallengingLevel", isChallengingLevel)
      .Set("goldenApplesExDifficulty", goldenApplesExtraDifficulty)
      .Set("goldenApplesStreaks", goldenApplesStreaks)
      .Set("goldenApplesStreaksSub", goldenApplesStreaksSubBonus)
      .Set("goldenApplesExWords", goldenApplesExtraWords)
      .Set("goldenApplesExWordsSub", goldenApplesExtraWordsSubBonus)
      .Set("highestWordStreak", highestWordStreak)
      .Set("language", language)
      .Write();
}

// A member that is missing changes nothing; false when it is there and does not fit.
static bool Take(const Json& json, std::string_view name, int& field) {
  if (!json.Has(name)) return true;
  constexpr int kNone = std::numeric_limits<int>::min();
  const int number = json[name].Int(kNone);
  if (number == kNone) return false;
  field = number;
  return true;
}

template <class T>
static bool Take(const Json& json, std::string_view name, T& field) {
  return !json.Has(name) || (!json[name].IsNull() && FromText(json[name].Text(), field));
}

static void TakeUnlessNull(const Json& json, std::string_view name, std::string& field) {
  if (!json[name].IsNull()) field = json[name].Text();
}

bool GameLevel::FromJSON(std::string_view text) {
  const std::optional<Json> parsed = Json::Parse(text);
  if (!parsed || !parsed->IsObject()) return false;
  const Json& json = *parsed;

  TakeUnlessNull(json, "extraWords", extraWords);
  TakeUnlessNull(json, "coords", coords);
  TakeUnlessNull(json, "gridSize", gridSize);
  TakeUnlessNull(json, "availExtraReq", availExtraReq);
  std::string name = lvlName;
  if (!Take(json, "word", word) || !Take(json, "answers", answers) ||
      !Take(json, "levelName", name))
    return false;
  SetLevelName(name);

  if (json.Has("levelProgress")) {
    const Json& lines = json["levelProgress"];
    if (!lines.IsArray()) return false;
    levelProgress.clear();
    for (const Json& line : lines) levelProgress.push_back(line.Text());
    // The count goes with the progress.
    if (!Take(json, "wordsCount", actualWordCount)) return false;
  }
  return Take(json, "playerLevel", playerLevel) && Take(json, "completed", completed) &&
         Take(json, "avgCompletionTime", avgCompletionTime) && Take(json, "language", language) &&
         Take(json, "isChallengingLevel", isChallengingLevel) &&
         Take(json, "goldenApplesExDifficulty", goldenApplesExtraDifficulty) &&
         Take(json, "goldenApplesStreaks", goldenApplesStreaks) &&
         Take(json, "goldenApplesStreaksSub", goldenApplesStreaksSubBonus) &&
         Take(json, "goldenApplesExWords", goldenApplesExtraWords) &&
         Take(json, "goldenApplesExWordsSub", goldenApplesExtraWordsSubBonus) &&
         Take(json, "highestWordStreak", highestWordStreak);
}

// ---- short text ----

std::string GameLevel::Serialize() {
  language = CurrentLanguage();
  return Join(Words{word, answers, extraWords, lvlName, coords, gridSize, availExtraReq, language,
                    ToText(avgCompletionTime)},
              kBetweenFields);
}

std::optional<GameLevel> GameLevel::Deserialize(std::string_view text) {
  Words fields = Split(text, kBetweenFields);
  if (fields.size() < 6) return std::nullopt;
  fields.resize(9);
  GameLevel level;
  level.word = fields[0];
  level.answers = fields[1];
  level.extraWords = fields[2];
  level.SetLevelName(fields[3]);
  level.coords = fields[4];
  level.gridSize = fields[5];
  level.availExtraReq = fields[6];
  level.language = fields[7];
  FromText(fields[8], level.avgCompletionTime);
  return level;
}

std::string GameLevel::ToString() const {
  const int apples = goldenApplesExtraDifficulty + goldenApplesExtraWords + goldenApplesStreaks;
  Json progress = Json::EmptyArray();
  for (const std::string& line : levelProgress) progress.Add(line);
  return Format(
      "GameLevel: word: {0},\nanswers: {1},\nextraWords: {2},\nlevelName: {3},\ncoords: "
      "{4},\ngrid: {5},\nlanguage: {6},\navg comp time: {7},\nlevel_progress: {8}, \nwords_count: "
      "{9}, \nis_challenging_level: {10}, \ngolden_apples: {11}\naer: {12}, \nextraNeeded:{13}",
      word, answers, extraWords, lvlName, coords, gridSize, language, avgCompletionTime, progress,
      actualWordCount, isChallengingLevel, apples, availExtraReq, extraWordsNeeded);
}

// ---- words ----

std::string GameLevel::baseWord() const {
  return Replace(word, kBetweenWords, "");
}

GameLevel::Words GameLevel::GetWords(std::string_view joined) {
  return Split(joined, kBetweenWords, EmptyParts::Drop);
}

GameLevel::Words GameLevel::GetShuffledWords(std::string_view joined) {
  Words words = GetWords(joined);
  Random().Shuffle(words);
  return words;
}

void GameLevel::SetupActualWords() {
  for (std::string* list : {&answers, &extraWords})
    while (list->ends_with(kBetweenWords)) list->pop_back();
}

void GameLevel::MoveExtraWordsToAllWords() {
  if (!extraWords.empty()) answers = Concat(answers, kBetweenWords, extraWords);
  extraWords.clear();
}

void GameLevel::WordRemoval(int maxCount, int removePercent, const Words& rareWords) {
  Thin(maxCount, removePercent, rareWords, {});
}

void GameLevel::WordRemovalWithUncommonWords(int maxCount, int removePercent,
                                             const Words& rareWords, const Words& uncommonWords) {
  Thin(maxCount, removePercent, rareWords, uncommonWords);
  Thin(maxCount, removePercent, rareWords, {});
}

static bool Holds(const GameLevel::Words& words, const std::string& word) {
  return std::find(words.begin(), words.end(), word) != words.end();
}

void GameLevel::Thin(int maxCount, int removePercent, const Words& rareWords, const Words& spared) {
  struct Answer {
    std::string text;
    int letters;
  };
  std::vector<Answer> left;
  std::vector<size_t> found;  // places in `left`
  for (const std::string& text : GetWords(answers))
    left.push_back({text, static_cast<int>(LetterCount(text))});
  Words extras = GetWords(extraWords);

  const int count = static_cast<int>(left.size());
  int toMove = std::max(removePercent * count / 100, count - maxCount);
  const std::string base = baseWord();
  const auto countOf = [&](int letters) {
    return std::count_if(left.begin(), left.end(),
                         [=](const Answer& answer) { return answer.letters == letters; });
  };
  const auto move = [&](size_t place) {
    const std::string text = left[place].text;
    if (text == base || Holds(spared, text)) return;
    extras.push_back(text);
    left.erase(left.begin() + static_cast<std::ptrdiff_t>(place));
    --toMove;
  };

  // When all words of three letters are too few, they go first.
  const bool sweep = countOf(3) < toMove;
  if (sweep)
    for (size_t place = left.size(); place-- > 0;)
      if (left[place].letters == 3) move(place);

  RandomSet lengths;
  lengths.replacement = true;
  for (int letters = 2; letters <= 7; ++letters) {
    if (countOf(letters) > 0 && !(sweep && letters == 3))
      lengths.add(letters, static_cast<float>(128 >> (letters - 1)));
  }
  for (int draw = 0; draw < 100 && toMove > 0 && lengths.count() > 0; ++draw) {
    // The last word of a length stays as long as others can go.
    int letters = lengths.roll();
    for (int again = 0; again < 100 && countOf(letters) == 1; ++again) letters = lengths.roll();
    found.clear();
    for (size_t place = 0; place < left.size(); ++place)
      if (left[place].letters == letters) found.push_back(place);
    if (!found.empty()) move(Random().Pick(found));
  }

  Words remaining;
  for (const Answer& answer : left)
    if (answer.text == base || !Holds(rareWords, answer.text)) remaining.push_back(answer.text);
  answers = Join(remaining, kBetweenWords);
  extraWords = Join(extras, kBetweenWords);
}

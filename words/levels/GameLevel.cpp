/*
 * Writes and reads a level as JSON or as one short line of fields, judges its saved progress, and
 * turns answers into extra words. ToJSON and FromJSON walk the same list of fields in Kept, so
 * they agree on the names, while Serialize and Deserialize agree by position alone. Word lists
 * stay joined texts between calls: GetWords splits them, and Thin joins what it leaves back into
 * answers and extraWords.
 */
#include "words/levels/GameLevel.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Ledger.h"
#include "common/RandomSet.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "words/levels/Lists.h"
#include "words/levels/WordsByLength.h"

#include <algorithm>

// Both separators end up in written levels, so text written with other ones would no longer split
// into the same parts.
static constexpr std::string_view kBetweenWords = "|";
static constexpr std::string_view kBetweenFields = "#";

std::string GameLevel::CurrentLanguage() {
  return MetaGame().GetCurrentLanguage();
}

void GameLevel::SetLevelName(std::string_view name) {
  levelName_ = name;
  // An empty name leaves levelIndex as it was; a name that is not a number sets it to 0.
  if (!name.empty() && !FromText(name, levelIndex)) levelIndex = 0;
}

GameLevel::Words GameLevel::GetLevelProgress() const {
  // On an empty list begin() + 1 would step past the end.
  if (levelProgress.empty()) return {};
  return {levelProgress.begin() + 1, levelProgress.end()};
}

bool GameLevel::HasProgress() const {
  return std::ranges::any_of(GetLevelProgress(),
                             [](const std::string& line) { return Contains(line, "1"); });
}

bool GameLevel::IsSolved() const {
  // none_of is true for an empty list, so without HasProgress a level with no saved lines would
  // count as solved.
  return HasProgress() && std::ranges::none_of(GetLevelProgress(), [](const std::string& line) {
           return Contains(line, "0");
         });
}

const std::string& GameLevel::IdOfPrizes() {
  // Made on the first call and then kept. The JSON carries it, so a level read back answers with
  // the same name.
  if (idOfPrizes_.empty()) idOfPrizes_ = Concat(Ledger::kLevel, Ledger::NewName());
  return idOfPrizes_;
}

// ---- JSON ----

// What is kept, in the order in which it is written.
struct GameLevel::Kept {
  // Serves both writing and reading, so a field added here goes both ways. The names are the keys
  // in saved text: after a rename, the value under the old key is no longer found and the field
  // keeps what it had.
  template <class Level, class Visit>
  static void ForEach(Level& level, Visit visit) {
    visit("word", level.word);
    visit("answers", level.answers);
    visit("extraWords", level.extraWords);
    visit("levelName", level.levelName_);
    visit("playerLevel", level.playerLevel);
    visit("coords", level.coords);
    visit("gridSize", level.gridSize);
    visit("completed", level.completed);
    visit("availExtraReq", level.availExtraReq);
    visit("avgCompletionTime", level.avgCompletionTime);
    visit("levelProgress", level.levelProgress);
    visit("wordsCount", level.actualWordCount);
    visit("isChallengingLevel", level.isChallengingLevel);
    visit("goldenApplesExDifficulty", level.goldenApplesExtraDifficulty);
    visit("goldenApplesStreaks", level.goldenApplesStreaks);
    visit("goldenApplesStreaksSub", level.goldenApplesStreaksSubBonus);
    visit("goldenApplesExWords", level.goldenApplesExtraWords);
    visit("goldenApplesExWordsSub", level.goldenApplesExtraWordsSubBonus);
    visit("highestWordStreak", level.highestWordStreak);
    visit("language", level.language);
    visit("idOfPrizes", level.idOfPrizes_);
  }
};

static Json ToJson(const auto& field) {
  return field;
}
// Overload resolution prefers this exact match to the template above, so lists of words come here.
static Json ToJson(const GameLevel::Words& lines) {
  return JsonList(lines);
}

std::string GameLevel::ToJSON() {
  if (language.empty()) language = CurrentLanguage();
  // Must come before the fields are written, or the name made here would be missing from the text
  // of a solved level.
  if (IsSolved()) IdOfPrizes();
  Json json;
  Kept::ForEach(*this, [&](const char* name, const auto& field) { json.Set(name, ToJson(field)); });
  if (!challengeWord.empty()) json.Set("challengeWord", challengeWord);
  return json.Write();
}

// What is missing or does not fit leaves the field as it is.
static void Read(const Json& json, std::string& field) {
  field = json.Text(field);
}
static void Read(const Json& json, int& field) {
  field = json.Int(field);
}
static void Read(const Json& json, bool& field) {
  field = json.Bool(field);
}
static void Read(const Json& json, float& field) {
  field = static_cast<float>(json.Double(field));
}
static void Read(const Json& json, GameLevel::Words& field) {
  if (!json.IsArray()) return;
  // The saved list replaces the old one as a whole; nothing is merged.
  field.clear();
  for (const Json& line : json) field.push_back(line.Text());
}

bool GameLevel::FromJSON(std::string_view text) {
  // Text that does not parse is read as an empty value instead of ending the call early.
  const Json json = Json::Parse(text).value_or(Json());
  const int count = actualWordCount;
  Kept::ForEach(*this, [&](const char* name, auto& field) { Read(json[name], field); });
  Read(json["challengeWord"], challengeWord);
  if (!json.Has("levelProgress")) actualWordCount = count;  // it goes with the progress
  // The loop above wrote levelName_ directly, so levelIndex still has to be worked out from it.
  // The copy keeps the argument apart from the string that is being assigned.
  SetLevelName(std::string(levelName_));
  return !word.empty() && !answers.empty();
}

// ---- short text ----

std::string GameLevel::Serialize() {
  if (language.empty()) language = CurrentLanguage();
  // Deserialize reads these by position, so the order must stay the same in both, and a new field
  // belongs at the end.
  return Join(Words{word, answers, extraWords, levelName_, coords, gridSize, availExtraReq,
                    language, ToText(avgCompletionTime)},
              kBetweenFields);
}

std::optional<GameLevel> GameLevel::Deserialize(std::string_view text) {
  Words fields = Split(text, kBetweenFields);
  // The first six fields, up to gridSize, are required. The resize adds empty texts for the last
  // three when they are missing and cuts off anything beyond nine, so the indexes below stay in
  // range.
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
  // The two counts of the subscription are not part of this sum.
  const int apples = goldenApplesExtraDifficulty + goldenApplesExtraWords + goldenApplesStreaks;
  return Format(
      "GameLevel: word: {0},\nanswers: {1},\nextraWords: {2},\nlevelName: {3},\ncoords: "
      "{4},\ngrid: {5},\nlanguage: {6},\navg comp time: {7},\nlevel_progress: {8}, \nwords_count: "
      "{9}, \nis_challenging_level: {10}, \ngolden_apples: {11}\naer: {12}, \nextraNeeded:{13}",
      word, answers, extraWords, levelName_, coords, gridSize, language, avgCompletionTime,
      ToJson(levelProgress), actualWordCount, isChallengingLevel, apples, availExtraReq,
      extraWordsNeeded);
}

// ---- words ----

std::string GameLevel::baseWord() const {
  return Replace(word, kBetweenWords, "");
}

bool GameLevel::IsPlayable() const {
  // Both sides are in upper case, so case does not matter, and the star is taken off because it is
  // a mark and not a letter. A level without answers is not playable.
  const LetterSupply wheel(ToUpper(word));
  return std::ranges::any_of(GetWords(Replace(ToUpper(answers), "*", "")),
                             [&](const std::string& answer) { return wheel.CanSpell(answer); });
}

GameLevel::Words GameLevel::GetWords(std::string_view joined) {
  // Empty parts are dropped, so an empty text gives no words and a separator at the end adds none.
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
  // The larger of the two demands counts: of 20 answers with maxCount 12 and 25 percent, max(5, 8)
  // = 8 go. With maxCount 30 it would be max(5, -10) = 5.
  int toMove = std::max(removePercent * count / 100, count - maxCount);
  const std::string base = baseWord();
  const auto countOf = [&](int letters) {
    return std::count_if(left.begin(), left.end(),
                         [=](const Answer& answer) { return answer.letters == letters; });
  };
  const auto move = [&](size_t place) {
    const std::string text = left[place].text;
    // The base word and spared words stay and do not lower toMove, so a call may change nothing.
    if (text == base || Holds(spared, text)) return;
    extras.push_back(text);
    left.erase(left.begin() + static_cast<std::ptrdiff_t>(place));
    --toMove;
  };

  // When all words of three letters are too few, they go first.
  const bool sweep = countOf(3) < toMove;
  // Runs from the back, because erasing a place shifts only those behind it, which have been
  // visited already.
  if (sweep)
    for (size_t place = left.size(); place-- > 0;)
      if (left[place].letters == 3) move(place);

  RandomSet lengths;
  lengths.replacement = true;
  // The weight halves with each further letter, from 64 for two letters and 32 for three down to 2
  // for seven, which favors short words. Words of eight letters or more are not drawn at all.
  // After a sweep length 3 is left out, since only words that may not move remain there.
  for (int letters = 2; letters <= 7; ++letters) {
    if (countOf(letters) > 0 && !(sweep && letters == 3))
      lengths.add(letters, static_cast<float>(128 >> (letters - 1)));
  }
  // A draw can land on a word that must stay or on a length that is used up, and then toMove does
  // not fall. The limit of 100 ends the loop in that case, with more answers left than asked for.
  for (int draw = 0; draw < 100 && toMove > 0 && lengths.count() > 0; ++draw) {
    // The last word of a length stays as long as others can go.
    int letters = lengths.roll();
    // Rolls again while the length has a single word left. The limit matters when every length is
    // down to its last word; then that word may go after all.
    for (int again = 0; again < 100 && countOf(letters) == 1; ++again) letters = lengths.roll();
    found.clear();
    for (size_t place = 0; place < left.size(); ++place)
      if (left[place].letters == letters) found.push_back(place);
    if (!found.empty()) move(Random().Pick(found));
  }

  // Rare words still among the answers are dropped here and do not become extra words; the base
  // word stays even if it is rare. This follows the count above, so fewer than maxCount answers
  // can remain.
  Words remaining;
  for (const Answer& answer : left)
    if (answer.text == base || !Holds(rareWords, answer.text)) remaining.push_back(answer.text);
  answers = Join(remaining, kBetweenWords);
  extraWords = Join(extras, kBetweenWords);
}

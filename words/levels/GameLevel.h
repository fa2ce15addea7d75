#pragma once
// One word level: the letters of the wheel, the answers to find, the extra words, and how far the
// player got in it. Every source of levels makes these; the word board plays one and writes its
// progress back. Lists of words are texts joined by "|".

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class GameLevel {
 public:
  using Words = std::vector<std::string>;

  // ---- the puzzle ----
  std::string word;         // the letters of the wheel: "C|A|T"
  std::string answers;      // one that begins with "*" is starred
  std::string extraWords;   // right, but not on the board
  std::string language;     // of the words, such as "en"
  int actualWordCount = 0;  // answers when the level was made
  bool isChallengingLevel = false;
  float avgCompletionTime = 0;  // seconds; 0 or less: not known

  // Empty for a level without crossword.
  std::string coords;    // for each answer "row,column,direction"
  std::string gridSize;  // "rows|columns"

  std::string availExtraReq;       // extra words that may become required
  int extraWordsNeeded = 0;        // how many of them were asked for
  std::string extraRequiredWords;  // those chosen
  std::string challengeWord;       // the one that the challenge of this level is about

  const std::string& levelName() const { return levelName_; }
  void SetLevelName(std::string_view name);
  int levelIndex = 0;  // the name as a number, when it is one

  // ---- the player in it ----
  int playerLevel = 0;  // for which it was chosen; in a category pack the progress there
  bool completed = false;
  // The answers at the time of saving; then for each line of the board a "1" (shown) or "0" for
  // each letter.
  Words levelProgress;
  Words GetLevelProgress() const;  // the lines alone
  bool HasProgress() const;        // some letter shows
  bool IsSolved() const;           // all do

  // By which all his devices know what its end brings, since it was solved on one of them.
  const std::string& IdOfPrizes();

  int goldenApplesExtraDifficulty = 0;
  int goldenApplesStreaks = 0;
  int goldenApplesStreaksSubBonus = 0;  // of the subscription
  int goldenApplesExtraWords = 0;
  int goldenApplesExtraWordsSubBonus = 0;
  int highestWordStreak = 0;

  // ---- where its words came from, for the debug page ----
  Words commonW, uncommonW, rareW;
  Words rwdBase, rwdExp1, rwdExp2, rwdExp3, rwdExp4;

  // ---- as text; a level without a language gets the current one first ----
  std::string ToJSON();
  bool FromJSON(std::string_view text);  // false when it cannot be played
  std::string Serialize();               // fields joined by "#", which none of them may contain
  static std::optional<GameLevel> Deserialize(std::string_view text);
  std::string ToString() const;  // for logs

  // ---- its words ----
  std::string baseWord() const;  // the letters of the wheel as one word
  bool IsPlayable() const;       // the wheel spells at least one of the answers
  static Words GetWords(std::string_view joined);
  static Words GetShuffledWords(std::string_view joined);
  void SetupActualWords();  // Nothing calls this yet. Drops separators at the ends of both lists.
  void MoveExtraWordsToAllWords();  // Nothing calls this yet.

  // Turns answers into extra words until about `maxCount` are left, and at least `removePercent` of
  // them. Short ones go first, the base word stays. Rare words leave the level altogether.
  void WordRemoval(int maxCount, int removePercent, const Words& rareWords = {});
  // The same, but uncommon words go only when the others are not enough.
  void WordRemovalWithUncommonWords(int maxCount, int removePercent, const Words& rareWords,
                                    const Words& uncommonWords);

  static std::string CurrentLanguage();  // in which levels are played now

 private:
  struct Kept;
  void Thin(int maxCount, int removePercent, const Words& rareWords, const Words& spared);

  std::string levelName_, idOfPrizes_;
};

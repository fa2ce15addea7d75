#pragma once
// The first of the two level generators: makes levels from a base word and the word lists of the
// current language, and holds the predefined levels. All games use it in Spanish, French and
// German; in English the games with a crossword board, and others when the server says so.

#include "app/KestrelSingleton.h"
#include "words/levels/LevelBuildParams.h"
#include "words/levels/WordsByLength.h"
#include "words/levels/crossword/CrosswordGenerator.h"
#include "words/levels/curve/LevelCurve.h"

#include <deque>
#include <future>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class GameLevel;

class LXZDataParser : public KestrelSingletonSelfGenerating<LXZDataParser> {
 public:
  using Words = std::vector<std::string>;
  using GameLevels = LevelCurve::GameLevels;
  using NewLevel = std::shared_ptr<GameLevel>;

  static constexpr int LEVEL_GEN_VERSION = 1;
  static constexpr int levelsPerChapter = 20;
  static constexpr int builtInChapters = 103;

  // ---- its data; there from the moment it exists ----
  bool HasInitialized() const { return initialized_; }
  void ReInitialize();  // after the player's group changed
  Event<> OnLXZDataParseInit;
  void Unload() { object()->Destroy(); }

  // ---- predefined levels, read when first asked for ----
  static std::string GetLevelCurveSubPath(std::string_view language, std::string_view bucket);
  // None when there is no such file.
  const LevelCurve* GetLevelCurve(std::string_view language, std::string_view bucket);
  // These are empty when there is no such list.
  const GameLevels& GetLevels(std::string_view language, std::string_view bucket);
  const GameLevels& CurrentLevelCurveGameLevels();  // of the current language
  const GameLevels& GetFeatureLevelCurve(std::string_view bucket);
  int MaxPredefinedLevels();  // of the current language
  // Nothing calls this yet. Where an English level past the predefined ones stands; empty for
  // others.
  LevelDefinition TranslateLevel(int playerLevel);

  // ---- levels made here ----
  // None without word lists, or when no grid takes the words (games with a crossword board).
  NewLevel BuildLevelBasedOnWord(const BuildLevelBasedOnWordParams& params);
  // Its base word was not played lately.
  NewLevel BuildDynamicLevel(const DynamicLevelBuildParams& params);
  NewLevel GetDynamicDailyChallengeLevel(const DynamicLevelBuildParams& params) {
    return BuildDynamicLevel(params);
  }
  NewLevel BuildLevelOfWordLength(int desiredLength);
  NewLevel BuildChallengingLevelForNormalProgression(int retries = 0);
  // The base word is longer than `word` and holds its letters; one that was played before only
  // where no other will do. None when there is no such word.
  NewLevel BuildLevelContainingWordOfLength(std::string_view word, int desiredLength,
                                            int desiredAnswers, bool runWordRemoval,
                                            int lengthFlexibility);
  Words FindLargerWordContainingWord(std::string_view smallWord, int desiredLevelLength);

  // Lays the answers out on a grid, with the largest cells of so many tries; makes the level easier
  // when all of them fail. False when even that does not help.
  bool GenerateNewGrid(GameLevel& level, int triesBeforeEasier);
  // The level flow shows when a level asks for one word more because of a purchase.
  bool ExtraRequiredWordsPostPurchase = false;

  // ---- words ----
  struct WordLists {
    std::string Language;
    WordsByLength CommonWordsByLength, UncommonWordsByLength, RareWordsByLength;
  };
  const WordLists& lists();  // of the current language
  bool IsWordUncommon(std::string_view word);
  // The common words, and the answers of the predefined levels.
  const WordsByLength& AllKnownWords();
  int GetAllPossibleWordsCount();
  int GetPossibleWordsCount(int numLetters);

  // ---- the wheel of the first levels, in which the tutorial leads through one word ----
  // For each place of the wheel the letter that stands there.
  static std::vector<int> GetIndexesForTutorialLevel(int level, int lettersSize,
                                                     const Words& lettersArray);
  // For each place of the wheel whether it can be touched.
  static std::vector<bool> GetAllowedLetters(int level, int lettersSize, const Words& lettersArray,
                                             const std::vector<int>& indexes);

  // ---- for the debug page ----
  static bool& QAHACK_NoExtraRequired;
  static std::string& QAHACK_SetDesiredLevelGenWord;  // the next base word
  static std::string& debug_lastReqDetermination;     // why so many extra words were asked for
  static std::string& debug_lastReqResult;

  void OnCreated() override;

 private:
  void Initialize();
  // Other threads take the files apart; who needs the result waits for it.
  LevelCurve& BeginCurve(std::string_view language, std::string_view bucket);
  void BeginLists();
  int NearestLength(int length);  // of which there are common words; 0 when there are none at all
  Words BaseWordsNotPlayed(int length);
  void CalculateExtraRequiredWords(GameLevel& level, int requiredExtraWords);

  bool initialized_ = false;
  std::deque<LevelCurve> curves_;  // each stays where it is; one without a file is empty
  std::map<const LevelCurve*, std::future<LevelCurve::GameLevels>> comingLevels_;
  WordLists lists_;
  std::future<WordLists> comingLists_;
  WordsByLength allKnownWords_;
  Words usedWordThisSession_;
  CrosswordGenerator generator_;
};

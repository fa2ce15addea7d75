#pragma once
// The second of the two level generators: makes the levels of the default game in English. Its
// words come in five tiers, from common to rare. Later tiers open as the player's level rises;
// until then their words are extra words. The first player levels have base words chosen by hand.
// After them base words are drawn from a pool that is kept from one run to the next, so that no
// wheel comes again before all have had their turn.

#include "app/KestrelSingleton.h"
#include "words/levels/WordsByLength.h"

#include <array>
#include <future>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

class GameLevel;

class WordLevelGen : public KestrelSingletonSelfGenerating<WordLevelGen> {
 public:
  using NewLevel = std::shared_ptr<GameLevel>;

  static constexpr int NEVER_UNLOCK = 10000000;
  static constexpr int MIN_WORD_LENGTH = 3;
  static constexpr int MAX_WORD_LENGTH = 7;
  static constexpr int LEVEL_WORD_MINIMUM = 3;  // answers
  static constexpr int LEVEL_GEN_VERSION = 2;
  static constexpr std::string_view CRD_PREFKEY = "wlg_crd";            // the pool
  static constexpr std::string_view UNLOCKS_ADDED_PREFKEY = "wlg_ula";  // tiers poured into it

  // ---- its data; there from the moment it exists ----
  void ReInitialize();  // after the player's group changed
  Event<> OnWordLevelGenInit;
  void Unload() { object()->Destroy(); }

  // ---- levels made here; a `maxWordCount` of 2 or less leaves it to the game's economy ----
  // `keepWord` is an answer whatever else has to go.
  NewLevel BuildLevelBasedOnWord(std::string_view word, int maxWordCount = -1,
                                 std::string_view keepWord = {});
  // With a base word from the pool and, if that can be had, at least `wordCount` answers. None only
  // when the game came without words.
  NewLevel BuildDynamicLevel(int wordLength, int wordCount, int maxWordCount, bool dailyChallenge);
  NewLevel GetDynamicDailyChallengeLevel(int wordLength, int wordCount, int maxWordCount) {
    return BuildDynamicLevel(wordLength, wordCount, maxWordCount, true);
  }
  NewLevel BuildChallengingLevelForNormalProgression();
  // The base word is longer than `word` and holds its letters; it has `desiredLength` letters or up
  // to `lengthFlexibility` more. None when there is no such word. A wheel that he knows, or will
  // meet in a predefined level, is taken only where no other does.
  NewLevel BuildLevelContainingWordOfLength(std::string_view word, int desiredLength,
                                            int desiredAnswers, int lengthFlexibility);

  // ---- predefined levels ----
  int DefinedLevelCount() const { return static_cast<int>(definedWords_.size()); }
  // That of player level `index + 1`, the same one all through a run; none past the last.
  std::shared_ptr<const GameLevel> GetDefinedLevel(int index);

  // ---- words ----
  int GetAllPossibleWordsCount() const;
  int GetPossibleWordsCount(int numLetters) const;

  void OnCreated() override;

 private:
  using Words = std::vector<std::string>;
  static constexpr int kTiers = 5;

  NewLevel Build(std::string_view word, int maxWordCount, std::string_view keepWord,
                 bool challenging);
  void ReadFromKnobs();
  void LoadTiers();
  void AwaitWords(int longest) const;  // before any look at `tiers_`
  void LoadDefinedWords();

  bool IsOpen(int tier) const;                  // for the player's level
  bool IsDefined(std::string_view word) const;  // a predefined level has its letters
  void LoadPool();
  void SavePool() const;
  void AddNewUnlocks();
  void AddToPool(int tier, int length);
  Words& PoolOf(int length);
  int NearestWithWords(int length);  // 0 when there are none of any length
  std::string DrawBaseWord(int length);

  // Other threads read the lists, one for each length: a first level need not wait for long words.
  mutable std::map<int, std::shared_future<std::vector<Words>>> coming_;  // a list for each tier
  mutable std::array<WordsByLength, kTiers> tiers_;
  std::array<int, kTiers> unlockLevels_{};
  WordsByLength pool_;  // base words not yet used
  std::vector<int> unlocksAdded_;
  Words definedWords_;
  std::unordered_set<std::string> definedWheels_;
  std::vector<std::shared_ptr<const GameLevel>> definedLevels_;  // none until first asked for
};

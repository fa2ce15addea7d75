#pragma once
// Decides which levels have a challenge word: one answer whose cells carry coins, for who finds it.
// After one was won it takes a few levels until the next may come. WGChallengeWordsUI shows it.

#include "app/KestrelSingleton.h"

#include <string>
#include <string_view>

class GameLevel;

class WGChallengeWordsManager : public KestrelSingleton<WGChallengeWordsManager> {
 public:
  static constexpr std::string_view HAS_SHOW_CHALLEHGE_FTU_KEY = "Has_Show_Challenge_FTUX_Key";

  // Stored for each game; every change is stored at once.
  class ChallengeWordsProgress {
   public:
    int Level();      // of the player, at which one may come next
    int WordIndex();  // the line on the board; -1: none in play
    void SetLevel(int level);
    void SetWordIndex(int index);

   private:
    void Read();
    void Store();

    int _level = 0, _wordIndex = -1;
    bool inited = false;
  };
  ChallengeWordsProgress progress;

  static bool IsFeatureUnlocked();
  bool IsPlaying();  // a challenge word waits on the board, or was found there
  bool IsChallengeLevel() const { return isChallengeLevel_; }
  bool hasShowChallengeFTUX() const { return hasShown_; }

  void OnLevelLoaded(const GameLevel& level);
  void CompleteChallenge();
  void OnLevelComplete() { isChallengeLevel_ = false; }
  void FinishFTUX();

  // ---- for the debug pages ----
  void Hack_OnLevelChanged() { progress.SetLevel(0); }
  int QAHACK_getProgressLevel() { return progress.Level(); }
  bool QAHACK_forceThisLevel = false;
  std::string QAHACK_lastLoadedLevelChallengeword;

 private:
  void InitKestrelSingleton() override;
  void CheckProgressLevel();
  bool Decide();
  void SetProgressWordIndex(const std::string& word);

  bool isChallengeLevel_ = false;
  bool hasShown_ = false;
};

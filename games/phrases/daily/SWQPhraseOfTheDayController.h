#pragma once
// Two phrases a day, in English: the first pays coins, the second, with fewer tokens, gems. A wrong
// answer ends the day. This chooses the phrases, pays, and reminds the player at four o'clock.

#include "app/KestrelSingleton.h"
#include "app/due/Paid.h"
#include "games/phrases/daily/SWQQotdStatus.h"
#include "games/phrases/level/SWQGameplayState.h"

class SWQPhraseOfTheDayController : public KestrelSingleton<SWQPhraseOfTheDayController> {
 public:
  static constexpr std::string_view LEVEL_PROGRESS_KEY = "qotdLvlProg";
  static constexpr int maxPOTDLevels = 2;

  static inline const Paid help{"daily phrase help"};

  SWQQotdStatus Status;

  static bool IsFeatureEnabled();
  bool IsEligible();
  static bool IsPlaying();

  void Play();
  bool SetupLevel(SWQGameplayState& newGame);  // false when there are no phrases
  // The phrase at that index; for any other index one that has not come up yet, and its index.
  static std::optional<SWQLevelObject> GetNextSWQQOTDLevel(int& definedIndex);
  void UpdateSavedGame(const SWQGameplayState* state);
  void HelpHasCost(const Price& price);  // in the phrase in play

  void CountAnswer(bool correctAnswer);       // pays, too
  void CompleteQuestion(bool correctAnswer);  // its window only shows it
  SWQQOTDPhrase GetReward() const;            // of the phrase that was solved last
  void StartNextQOTDQuestion();
  void Complete();

  void CheckLPN();
  void CheckQOTD() { CheckLPN(); }

 private:
  void InitKestrelSingleton() override;
  bool DoneToday();
  void CollectReward() const;
};

#pragma once
// Counts the answers found in a row and pays golden apples for them, from the second on. A wrong
// word breaks the streak, and so does leaving an unfinished level for another app. One stands in
// each game scene.

#include "app/KestrelSingleton.h"

#include <memory>
#include <string>
#include <string_view>

class GameLevel;

class WordStreak : public KestrelSingleton<WordStreak> {
 public:
  static constexpr std::string_view STREAK_UPDATED = "OnWordStreakUpdated";

  // Of this level; 0 when there is none.
  static int CurrentStreak();
  static int LargestStreak();
  static int ApplesFromStreak();
  static int ApplesFromStreakSub();  // Nothing calls this yet. Of a golden ticket.
  static std::string Praise(int streak);

  void PlayBorderEffects(bool restoreEffects);
  void StopBorderEffects();
  Routine CheckAndBreakStreak();
  virtual bool IsBreakingStreak() const;

  virtual void OnLevelLoaded(const std::shared_ptr<GameLevel>& level);
  virtual void OnLevelComplete() { ResetStreak(); }
  virtual void ResetStreak() { currentStreak = 0; }
  virtual void OnValidWordSubmitted(const std::string& word, bool extra);
  virtual void OnInvalidWordSubmitted();

  void OnStart() override;
  void OnPause(bool paused) override;

 protected:
  static bool AllWordsFound();

  int currentStreak = 0;
  std::shared_ptr<GameLevel> currentLevel;

 private:
  void Pay(int apples);

};

#pragma once
// What super streaks and hot streaks have in common: every few levels one is singled out, in which
// the player has to find answers in a row. The first of a row only begins it, and does not count.
// Daily challenges are left out.

#include "app/player/EventProgression.h"
#include "events/board/PlayedMode.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/BoardListener.h"

class StreakHandlerBase : public WGEventHandler, public BoardListener {
 public:
  int levelInterval = 5;
  int knobStreakGoal = 5;
  int currentStreak = 0;
  int currentStreakGoal = 0;  // of the level in play
  bool inStreak = false;

  int lastLevelShowAt = -999;  // the last level singled out, and where it belongs
  GameplayMode lastMode = GameplayMode::NormalProgression;
  std::string lastPack;
  int levelsLapsedSinceLastShown = 0;
  bool eventPrompted = false;  // its window has come by itself

  const EventRecord& getEvent() const { return myEvent; }  // Nothing calls this yet.
  int getCurrentStreakGoal() const { return knobStreakGoal; }
  bool IsCurrentModeEqualsModeWithStreak() const { return PlayedMode{lastMode, lastPack}.IsNow(); }
  void SaveData() { kept_.SaveToJSON(); }

  void Init(const EventRecord& record) override;
  bool CanEngageWithEvent() override;
  bool HasNews() override;  // that this level is the first one, which its window explains
  void BreakStreak() override { OnInvalidWordSubmitted(); }
  void OnMainMenuButtonPressed(bool) override { ShowPopup(); }
  ProgressStamp LastProgress() override { return {keys_.lastProgress}; }
  void UpdateProgress() override;

 protected:
  struct Keys {
    std::string_view record, lastProgress, popup;
  };
  explicit StreakHandlerBase(const Keys& keys) : keys_(keys), kept_(*this, {keys.record}) {}

  virtual void ParseEventData(const Json& data) = 0;
  virtual void GenerateNewData() = 0;

  static int LevelNumber();
  static int AnswerLines();  // 0 without a board
  // Of the level in play, which he may have begun before. If too few words are left for its goal,
  // the next level takes its place.
  bool IsWithinReach();
  bool IsStreakLevel(int level) const;
  void MarkLevel();  // singles out the one in play
  void PromptOnce();
  void ShowPopup();
  void CountWord();
  void BreakRow();  // a goal that is reached stays so
  bool GoalReached() const { return currentStreak >= currentStreakGoal; }
  std::string DescribeForDebugging(std::string_view state) const;

  int curPriorityOffset = 0;  // seconds, by which it claims the level's button or gives it up

 private:
  const Keys keys_;
  OwnProgression kept_;
  int putOffAt_ = -999;  // the last level that passed the goal on
};

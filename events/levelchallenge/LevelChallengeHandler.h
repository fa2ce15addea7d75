#pragma once
// The level challenge: "the first hundred players to complete so many levels win". The prizes that
// are left are a countdown on this device, which loses one every so often, also while the game is
// closed. All of it is kept in the settings, where the popups read it.

#include "app/player/Prefs.h"
#include "events/frame/WGEventHandler.h"

class LevelChallengeHandler : public WGEventHandler {
 public:
  static constexpr std::string_view LEVEL_CHALLENGE_EVENT_ID = "LevelChallenge";
  static inline Ref<LevelChallengeHandler> Instance;
  static bool InGame();

  // ---- what is kept of a cycle ----
  struct Number {
    std::string_view key;
    int fallback;
    int operator()() const { return Prefs::GetInt(key, fallback); }
    std::string Shown() const;  // as players read it
    void Set(int value) const { Prefs::SetInt(key, value); }
  };
  struct Text {
    std::string_view key;
    std::string operator()() const { return Prefs::GetString(key); }
    void Set(std::string_view value) const { Prefs::SetString(key, value); }
  };
  static constexpr Number NumWinners{"LevelChallenge_NumWinners", 100};  // only told
  static constexpr Number RequiredLevels{"LevelChallenge_RequiredLevels", 100};
  static constexpr Number Reward{"LevelChallenge_Reward", 225};
  static constexpr Number RewardGoldenCurrency{"LevelChallenge_Reward_GoldCurrency", 50};
  static constexpr Number CompletedLevels{"LevelChallenge_CompletedLevels", 0};
  static constexpr Number LastProgressTimestampPref{"LevelChallenge_LastProgressTimestamp", 0};
  static constexpr Text LevelChallengEventTimeStamp{"LevelChallengeEventEndTime"};
  // The countdown, in seconds. An interval of 0 is still to be drawn.
  static constexpr Number WinsRemaining{"LevelChallenge_WinsRemaining", 97};
  static constexpr Number WinsRemainingCounterInterval{
      "LevelChallenge_WinsRemainingCounterInterval", 0};
  static constexpr Number WinsRemainingCounterIntervalMin{
      "LevelChallenge_WinsRemainingCounterIntervalMin", 90};
  static constexpr Number WinsRemainingCounterIntervalMax{
      "LevelChallenge_WinsRemainingCounterIntervalMax", 240};
  static constexpr Text WinsRemainingCounterStartTime{
      "LevelChallenge_WinsRemainingCounterStartTime"};
  // 0 or 1. A prize that was offered waits for the player, whatever the countdown says by then.
  static constexpr Number LevelChallengePopupShown{"LevelChallengePopupShown", 0};
  static constexpr Number PrizeOffered{"LevelChallenge_PrizeOffered", 0};
  static constexpr Number ChallengeCompleted{"LevelChallenge_ChallengeCompleted", 0};  // or lost

  static int GetWinsRemaining();           // catches up with the time that has passed
  void ShowLevelChallengeCompletePopup();  // if the prize is due

  void Init(const EventRecord& record) override;
  WonPrize Owes() override;
  bool IsChallengeCompleted() override { return ChallengeCompleted() == 1; }
  bool EventCompleted() override { return ChallengeCompleted() == 1; }
  bool IsRewardReadyToCollect() override;
  void MarkEventRewarded() override;
  ProgressStamp LastProgress() override { return {LastProgressTimestampPref.key}; }

  void OnGameSceneBegan() override;
  void OnMenuLoaded() override { EndIfLost(); }
  void OnLevelComplete(int levelsProgressed) override;
  void OnMainMenuButtonPressed(bool) override { OnPressed(false); }
  void OnGameButtonPressed(bool) override { OnPressed(true); }

  std::optional<EventProgress> GetProgressBar() override;
  std::optional<EventProgress> GetRowBar() override;

 private:
  void OnPressed(bool inLevel);
  void InitLevelChallengeInfo();
  void EndIfLost();
  static void ShowLevelChallengePopup();
  void ShowPrizeOrChallenge();
  static void ShowLevelChallengeProgressPopup();
};

#pragma once
// Lightning words: with each word found, another one of the level may be struck and carries a
// countdown. Those found in time count towards a prize. LightningWordsUIController shows the word,
// and pauses its countdown.

#include "events/frame/listeners/BoardListener.h"
#include "events/lightning/LightningHandlerBase.h"
#include "events/lightning/LightningWordsProgress.h"

class WordRegion;

struct LightningWordsEcon {
  GameEventRewardType rewardType = GameEventRewardType::Coins;
  int reward = 200;
  int requiredNumWords = 25;
  float appearingChance = 0.05f;  // with each word found; in whole hundredths
  int duration = 59;              // seconds, and one more
  int maxNumPerLvl = 3;
};

class LightningWordsHandler : public LightningHandlerBase, public BoardListener {
 public:
  static constexpr std::string_view LIGHTNING_WORDS_EVENT_ID = "LightningWords";
  static inline Ref<LightningWordsHandler> Instance;

  LightningWordsEcon econ;
  LightningWordsEventProgress eventProgress;
  LightningWordsLevelProgress levelProgress;
  std::optional<LightningWordsLevelProgress> trackLevelProgress;  // the last one put away

  void ParseEventData(const Json& data);
  float GetEventProgress() const;
  float GetLevelProgress() const;
  std::string GetEventProgressText(bool spaced) const;
  EventReward GetRewardInfo() override { return {econ.rewardType, econ.reward}; }
  std::string_view RewardSource() const override { return "Lightning Words Event Reward"; }
  void ShowLightningWordsPopup();
  void Hack_ResetLightningWordsEventProgress();

  // ---- the struck word ----
  void OnWordFound(Word word);
  bool IsLightningWordReady();  // rolls for it
  // Nothing calls this yet.
  const std::string& GetCurrentLightningWord() const { return levelProgress.currentLightningWord; }
  bool IsLightningWordJustFound() const { return eventProgress.isLightningWordJustFound; }
  void ResetLightningWordJustFoundStatus();
  bool IsLightningWordPeriod() const { return GetLightningCountDown() > 0; }
  bool IsCoinSpentDuringLightningWord();  // asked when coins are spent, which it remembers

  // ---- its countdown ----
  int GetLightningCountDown() const;  // whole seconds; below 0 without one
  void PauseLightningCountDownTimer();
  void ResumeLightningCountDownTimer();
  // Nothing calls this yet.
  bool IsLightningCountDownTimerPaused() const { return levelProgress.paused; }

  // ---- from the frame ----
  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord& record) override;
  void OnMenuLoaded() override;  // offers a prize that was not taken yet
  void OnWordRegionLoaded() override { OnGameSceneBegan(); }
  void OnGameSceneBegan() override;
  void OnWindowsStateChange(bool anyActiveWindows) override;
  void OnSubmitWordWithHints(Word word) override { OnWordFound(word); }
  void OnHintIncompleteWord(Word word, Cell& hintedCell) override;
  void OnLevelComplete(int levelsProgressed) override;
  void OnPressed(bool inLevel) override;
  void MarkEventRewarded() override;
  bool EventCompleted() override { return eventProgress.rewarded; }
  ProgressStamp LastProgress() override { return {eventProgress.lastProgressTimestamp}; }
  int PointsCollected() override { return eventProgress.completedWords; }
  int PointsRequired() override { return econ.requiredNumWords; }
  bool OccupiesButtonPosition() override { return IsLightningWordPeriod(); }
  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override { return GetEventProgressText(false); }
  void AppendLevelCompleteData(Json& facts) override;

 private:
  void FollowData();
  void UpdateProgressionToServer();
  void SaveBoth();

  bool Counts();
  const LineWord* StruckLine() const;  // none unless it is on this board
  void SettleStruckWord();
  void HandleLightningWordFound();
  void ShowLightningWord();
  int GenerateNewLightningWordIndex();
  void PutLevelAway();

  Ref<WordRegion> board_;  // that it listens to
  std::string lastFound_;  // a word that a hint completes is told twice
};

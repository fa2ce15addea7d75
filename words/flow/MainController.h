#pragma once
// Leads through one word level: chooses it, hands it to the board and the wheel, counts what the
// player does in it, settles it when it is done and opens the level-complete popup. One stands in
// each game scene; the next level is a new scene with a new one. Board, wheel, hints and everything
// else in the scene find it through instance().

#include "engine/scene/Component.h"
#include "words/flow/LevelCounters.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class GameLevel;
class PanelryGenericCoinsGainedAnim;
class ToggleEnabledByPlayerLevel;
class WordRegion;
struct Notification;

class MainController : public Component {
 public:
  // As tracking knows them.
  enum GameModeForTracking {
    NormalProgression = 1,
    DailyChallenge = 2,
    SpeedChallenge = 3,
    PuzzleChallenge = 4,
    LevelChallenge = 5,
  };

  // None outside the game scene. While a daily challenge is played, the one that leads it.
  static MainController* instance();

  // ---- the level ----
  std::shared_ptr<GameLevel> gameLevel;  // the record that is played and saved; none before start
  const std::shared_ptr<GameLevel>& GetCurrentGameLevel() const { return gameLevel; }
  std::string GetLevelWord() const;
  bool IsLevelComplete() const { return isGameComplete; }
  bool isGameComplete = false;  // once the level is settled
  bool IsChapterComplete() const;
  bool CompletedAllKnownLevels() const;
  // Nothing calls this yet. The level has no number of its own any more.
  bool SpanishInfinityMode() const;
  static bool CheckIfLevelIsHard(int level);
  GameModeForTracking CurrentGameModeForTracking() const;  // Nothing calls this yet.
  std::string CurrentLanguageForTracking() const;          // Nothing calls this yet.
  // The places within the chapter, from 1, whose levels ask for some of their extra words.
  virtual std::vector<int> GetExtraWordLevels();

  // ---- what the player did in it; kept when the level is left and played on later ----
  int HintsUsed() const { return counters_.hintsUsed; }
  virtual void SetHintsUsed(int value) { Count(&LevelCounters::hintsUsed, value); }
  int HintsUsedPicker() const { return counters_.pickerHintsUsed; }
  virtual void SetHintsUsedPicker(int value) { Count(&LevelCounters::pickerHintsUsed, value); }
  int HintsUsedMega() const { return counters_.megarHintsUsed; }
  void SetHintsUsedMega(int value) { Count(&LevelCounters::megarHintsUsed, value); }
  int TrialHintsUsed() const { return counters_.trialHintsUsed; }
  virtual void SetTrialHintsUsed(int value) { Count(&LevelCounters::trialHintsUsed, value); }
  int StruggleHintsUsed() const { return counters_.struggleHintsUsed; }
  void SetStruggleHintsUsed(int value) { Count(&LevelCounters::struggleHintsUsed, value); }
  void SetStruggleHintProvided(bool value) { Count(&LevelCounters::struggleHintProvided, value); }
  bool FreeHintsUsed() const { return counters_.freeHintUsed; }  // Nothing calls this yet.
  void SetFreeHintsUsed(bool value);
  int ExtraWordsFound() const { return counters_.extraWordsFound; }
  void SetExtraWordsFound(int value) { Count(&LevelCounters::extraWordsFound, value); }
  int ShufflesUsed() const { return counters_.shufflesUsed; }
  void SetShufflesUsed(int value) { Count(&LevelCounters::shufflesUsed, value); }
  // "|CAT|ACT|", in the order of finding.
  const std::string& WordsCompleted() const { return counters_.wordsCompleted; }
  void SetWordsCompleted(std::string_view words) {
    Count(&LevelCounters::wordsCompleted, std::string(words));
  }
  // Set by the board and by the makers of levels.
  int ExtraRequiredWordsUsed = 0;
  bool ExtraRequiredWordsPostPurchase = false;

  // ---- its end, told by the board ----
  // The last word was found in this frame. A level at whose end no event plays a part is won now.
  virtual void OnSolved();
  // What he has paid for in it has won him a prize. So as much of its price stays paid on each
  // device as that is worth in coins.
  virtual void HelpHasWon(const Decimal& worth);
  // That has been seen; what floats over the board should leave.
  Event<> onBeforeLevelComplete;
  virtual void OnBeforeComplete();
  // The level is done and its rewards are due. Runs once.
  Event<> onLevelComplete;
  virtual void OnComplete();
  // The scene is left in mid-level, for another language or another level.
  Event<> onLevelLeft;

  // ---- told by the completion popups when they close ----
  virtual void OnLevelClearClosed();
  void OnChapterClearClosed();
  void OnCategoryPackCompletedClosed();

  // ---- told by others ----
  // The player took the reward for extra words; the next one takes more of them.
  void UpdateExtraWordProgress();
  Event<> onExtraWordsClaimed;
  void SkipToLevel(int level);
  void OnLocalize();
  void Hack_SetLevelToLastLevelOfChapter();

  // ---- the scene around the level; all but the badge and the hint button may be missing ----
  void SetLevelName(std::string_view text, bool isVisible);
  SceneObject* LevelNameGroup() const { return levelNameGroup.get(); }  // Nothing calls this yet.
  float GetLevelCompleteDelay() const { return levelCompleteDelay; }    // Nothing calls this yet.
  PanelryGenericCoinsGainedAnim* coinStatViewAnim() const { return coin_stat_view_anim.get(); }

  Ref<Label> levelNameText;
  Ref<SceneObject> levelNameGroup;
  Ref<Label> topRightInfoText;
  Ref<SceneObject> topRightInfoGroup;
  Ref<SceneObject> goldenApplesGroup;
  Ref<SceneObject> goldenMultiplierGroup;  // in its place while the multiplier is available
  Ref<SceneObject> extra_words_group;
  Ref<Image> levelLabel_hard;
  Ref<SceneObject> hintButton;
  Ref<ToggleEnabledByPlayerLevel> howToPlayButton;
  Ref<PanelryGenericCoinsGainedAnim> coin_stat_view_anim;
  float levelCompleteDelay = 1.75f;  // seconds from the end of the level to the popup

  void OnCreated() override;
  void OnStart() override { OnStartLogic(); }

 protected:
  // The one that leads daily challenges says so.
  virtual bool LeadsDailyChallenge() const { return false; }
  virtual void OnStartLogic();
  virtual void OnWordRegionLoaded();

  void TrackLevelStart(const std::string& levelWord);
  void TrackLevelComplete(const std::string& levelWord);

  std::string currentLanguage;
  std::string currentLevelWord;

 private:
  static bool TellsItsLanguage();  // only two games do
  template <class T>
  void Count(T LevelCounters::*counter, T value) {
    counters_.*counter = std::move(value);
    SaveLevelTrackingProgress();
  }
  void SaveLevelTrackingProgress() const;
  void ChooseLevel();
  void AdvanceLevelLogic();
  void OpenLevelCompletePopup();
  void WhenAllIsSeen(Action then);
  Routine WaitUntilAllIsSeen(Action then);

  LevelCounters counters_;
};

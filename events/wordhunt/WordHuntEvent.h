#pragma once
// The word hunt: a list of words to find in ordinary levels, on the board or as extra words, and
// one prize for all of them. When none has turned up for some levels, the next level is made around
// one. In English only.

#include "app/player/EventProgression.h"
#include "engine/data/Geometry.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventReward.h"
#include "events/frame/listeners/BoardListener.h"

#include <map>

class WordHuntEvent : public WGEventHandler, public BoardListener {
 public:
  using Words = std::vector<std::string>;

  static constexpr std::string_view WORD_HUNT_EVENT_ID = "WordHunt";
  static constexpr std::string_view EVENT_TRACKING_ID = "Word Hunt";
  static constexpr std::string_view SHOW_WORD_FOUND_TOOLTIP = "ShowWordHuntTooltip";
  static inline Ref<WordHuntEvent> Instance;
  static const std::map<std::string, Color> tileColorLookup;

  // ---- the hunt ----
  const Words& getCurrentWordList() const { return eventRequiredWords; }
  const EventRecord& getEvent() const { return myEvent; }  // Nothing calls this yet.
  Words collectedWords;  // in the order of finding; also those that the list no longer has
  bool IsCollected(Word word) const;
  bool eventComplete() const { return Uncollected().empty() && !eventRequiredWords.empty(); }
  std::optional<std::string> EventWordContainedInWord(Word wordFound) const;
  int lastCollectedAt = 0;  // on that level
  int LastLevelCollectedWordAt() const { return lastCollectedAt; }
  void SetLastLevelCollectedWordAt(int level) { lastCollectedAt = level; }
  bool isIntroduced = false, isRewarded = false;
  void SaveData() { kept_.SaveToJSON(); }

  // ---- its settings ----
  int levelsBeforeGenerate() const;
  std::string eventTheme() const;  // "null" without one
  bool hasTheme() const { return !eventEconData["theme"].IsNull(); }
  std::string currentColor() const;  // always one of tileColorLookup
  Color TileColor() const { return tileColorLookup.at(currentColor()); }

  // ---- its prize ----
  GameEventRewardType myReward = GameEventRewardType::Coins;
  int rewardCoins() const { return _rewardCoins; }
  EventReward Prize() const { return {myReward, _rewardCoins}; }
  void CollectReward();

  // ---- the level in play ----
  Words currLevelEventWordsTotal;  // that were still to collect when it began
  bool IsLevelContainEventWord() const { return !currLevelEventWordsTotal.empty(); }
  Words GetEventWordsAvailableInLevel(bool dontIncludeDiscoveredWords) const;
  Words GetEventWordsSolvedInLevel() const;
  // As buttons last showed them, for games that count up with an animation.
  int cacheCurrLevelWordFound = 0, cacheOverallWordFound = 0, cacheOverallWordTotal = 0;

  virtual void OnValidWordSubmission(Word word, bool isExtraWord);
  virtual void HighlightEventExtraWordFound(Word) {}
  virtual void PostValidWordSubmission();
  virtual void ColorAllVisibleTiles(LineWord& wordLine, Word eventWord);
  virtual void DecorateSelectedTiles(LineWord& wordLine, Word eventWord);
  Image* CreateIconObject(Vec2 worldPos, Vec2 size, SceneObject* parentTransform);

  // ---- for the debug pages ----
  void HackCollectSmallestWord();
  void SetRequiredWordsAsCurrentExtraWords();

  // ---- WGEventHandler ----
  void Init(const EventRecord& eventV2) override;
  bool IsEventValid() override;
  bool EventCompleted() override { return isRewarded; }
  bool IsChallengeCompleted() override { return EventCompleted(); }
  bool IsRewardReadyToCollect() override { return eventComplete() && !EventCompleted(); }
  void MarkEventRewarded() override;
  WonPrize Owes() override;
  ProgressStamp LastProgress() override { return {"wild_lst_prog_ts"}; }
  int PointsCollected() override { return PointsRequired() - std::ssize(Uncollected()); }
  int PointsRequired() override { return std::ssize(eventRequiredWords); }

  std::string GetEventDisplayName() override { return "WORD HUNT"; }
  std::string GetMainMenuButtonText() override { return "WORD HUNT " + GetProgressBar()->text; }
  SpriteRef GetEventIcon() override;
  std::optional<EventProgress> GetProgressBar() override;
  bool ShouldShowInDailyChallenge(bool) override { return true; }
  bool ShowEventUI(LayoutType, DisplayContext) override { return IsLevelContainEventWord(); }
  void OnMainMenuButtonPressed(bool) override { ShowPopupOnTop(); }
  Routine DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton,
                                                WGEventButtonV2* eventProgressUI,
                                                WGLevelClearPopup*) override;

  std::shared_ptr<GameLevel> getGameLevel(const GameLevel& refLevel) override;
  void OnWordRegionLoaded() override { OnGameSceneInit(); }  // the hunt may begin in mid-level
  void OnGameSceneInit() override;
  void OnGameSceneBegan() override { ShowFirstTimePopup(); }
  void OnMenuLoaded() override { SaveData(); }
  void OnSubmitWordWithHints(Word word) override { OnValidWordSubmission(word, false); }
  void OnHintIncompleteWord(Word word, Cell& hintedCell) override;
  void OnBeforeLevelComplete(int) override { CollectCrossedWords(); }
  void OnLevelComplete(int levelsProgressed) override;
  void OnDailyChallengeInit() override;
  void ResetDCProgress() override { wordCollectedInDC = false; }
  void AppendLevelCompleteData(Json& currentData) override;
  void AppendDailyChallengeCompleteData(Json& data) override;

 private:
  void ReadEconomy();
  Words Uncollected() const;
  void Collect(Word word);
  void OnWordFound(Word word);
  void OnValidExtraWordSubmission(Word word) { OnValidWordSubmission(word, true); }
  void CollectCrossedWords();
  void ShowFirstTimePopup();
  void ShowPopup();
  void ShowPopupOnTop();
  Routine FlyToButton(Ref<WGEventButtonV2> eventButton, Ref<WGEventButtonV2> eventProgressUI);

  std::shared_ptr<GameLevel> generatedLevel;
  Words eventRequiredWords = {"RAT",   "OXEN", "TIGER",  "RABBIT",  "DRAGON", "SNAKE",
                              "HORSE", "GOAT", "MONKEY", "ROOSTER", "DOG",    "PIG"};
  int _rewardCoins = 250;
  Json eventEconData;
  OwnProgression kept_{*this, {"wordHuntData"}};
  bool wordCollectedInDC = false;
};

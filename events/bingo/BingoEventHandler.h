#pragma once
// Word bingo: balls won on the word board become numbers when the level is done, and a full line or
// the four corners of the card pay coins, the more the longer it took. The device holds the only
// copy of it.

#include "app/player/EventProgression.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/BoardListener.h"

#include <array>

class CellThing;

class BingoEventProgression : public EventProgression {
 public:
  static constexpr std::string_view BingoEventPrefKey = "BINGO_EVENT_PROGRESSION";

  std::string_view Key() const override { return BingoEventPrefKey; }
  void LoadFromJSON() override;     // without a damaged card
  bool IsCalled(int number) const;  // the free centre always is

  int currentEventId = -1;
  std::vector<int> currentCard;  // row by row from the top; 0 is the free centre
  std::vector<int> balls;        // called on this card
  int ballsCount = 0;            // won in the level in play
  int bingoCalls = 0;
  int lastProgressTimestamp = 0;
  int keyWordIndex = -1, cellIndex = -1;  // of the ball; not saved
};

class BingoEventHandler : public WGEventHandler, public BoardListener {
 public:
  using Numbers = std::vector<int>;

  static constexpr std::string_view EVENT_ID = "WordBingo", EVENT_TRACKING_ID = "Bingo";
  static constexpr int CardSize = 5, AvailableBalls = 75, MAX_BALL_PER_LVL_ALLOWED = 4;
  static constexpr int kNumbersAColumn = AvailableBalls / CardSize;
  static inline Ref<BingoEventHandler> Instance;

  struct BingoEcon {
    int maxBingoCalls = 24;  // 0: any number
    int maxBallsPerLevel = MAX_BALL_PER_LVL_ALLOWED;
    int ballLevelIntervall = 1;
    bool purchasersOnly = false;
    int basePrize = 5, prizePerBall = 1;
  } econ;
  const std::vector<Numbers> combinations = GetBingoCombinations();  // of places on the card
  BingoEventProgression progression;

  bool HasMovingItem() const { return currentBingoBall.get() != nullptr; }
  static bool IsPlaying() { return Instance && !Instance->EventCompleted(); }
  int GetRewardPerBalls(int balls) const { return econ.basePrize + balls * econ.prizePerBall; }
  int GetCurrentPrize() const;
  Numbers BingoCombinationCompleted() const;  // of the first full pattern; empty without one
  bool CollectRewardAndNewCard();             // false without a bingo

  bool HackGuaranteeNumber = false;
  void HACKGrantBingo();
  void HACKGrantAllBalls();

  void Init(const EventRecord& record) override;
  WonPrize Owes() override;
  void MarkEventRewarded() override;
  bool EventCompleted() override;
  bool IsRewardReadyToCollect() override { return !BingoCombinationCompleted().empty(); }
  ProgressStamp LastProgress() override { return {progression.lastProgressTimestamp}; }
  void OnWordRegionLoaded() override;
  void OnPreprocessPlayerTurn(bool hintUsage, Word word, LineWord*, Cell*) override;
  void OnLevelComplete(int levelsProgressed) override;
  int GetMovingWordIndex() override { return progression.keyWordIndex; }
  void AppendLevelCompleteData(Json& data) override;
  bool ShouldShowInDailyChallenge(bool dailyChallengeState) override;
  void OnMainMenuButtonPressed(bool) override { ShowPopup({}); }
  std::string GetGameButtonText() override;
  void LoadEventListItemContent(MoldkitsFromFolder& loader) override;

 private:
  static std::vector<Numbers> GetBingoCombinations();
  void GenerateCard();
  Numbers GetCollectedBalls(int count) const;
  void GuaranteeNumber(Numbers& open) const;  // those of the card come first
  void Call(const Numbers& numbers);
  void ShowPopup(const Numbers& newNumbers) const;
  void TryPlaceBall();
  void NoteBallPlace();
  void CollectBall();

  Ref<CellThing> currentBingoBall;
};

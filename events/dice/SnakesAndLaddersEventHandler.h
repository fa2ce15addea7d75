#pragma once
// Snakes and ladders: dice won on the word board, in gifts and in the store move a pawn over five
// boards. It holds the balance of dice for the whole game, and settles each roll before its window
// shows it.

#include "economy/store/dice/DiceHooks.h"
#include "events/dice/DiceProgress.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/BoardListener.h"
#include "features/gifts/GiftReward.h"

class DiceRollTile;

class SnakesAndLaddersEventHandler : public WGEventHandler,
                                     public StarterDiceOffer,
                                     public BoardListener {
 public:
  using Board = SnakesAndLaddersEvent::Board;
  using BoardSpaceReward = SnakesAndLaddersEvent::BoardSpaceReward;
  using DiceRollResult = SnakesAndLaddersEvent::DiceRollResult;

  static constexpr std::string_view SNAKES_AND_LADDERS_EVENT_ID = "SnakesAndLadders";
  static constexpr std::string_view kSource = "Snakes and Ladders Event";
  static inline Ref<SnakesAndLaddersEventHandler> Instance;

  SnakesAndLaddersEvent::EventProgress eventProgress;

  // ---- dice ----
  static int CurrentDiceRollsOnEvent();
  int GetDiceBalance() const { return eventProgress.DiceBalance; }
  bool IsOutOfDice() const { return GetDiceBalance() == 0; }
  void RewardDiceRolls(int amount, std::string_view source = {});  // tracked with a source

  // ---- the boards ----
  struct Turn {
    DiceRollResult roll;
    BoardSpaceReward reward;  // as it was paid; of no value on a plain space
  };
  // Spends a die and saves, in one, all that comes of it: the pawn, the reward of its space, the
  // gift that is due and the new start after the last board.
  Turn TakeTurn();
  void OnDiceRollUsed();
  DiceRollResult GetDiceRollResult();
  static BoardSpaceReward GetBoardSpaceReward();
  std::vector<Board>& GetAllBoards() { return eventProgress.Boards; }
  Board& GetCurrentBoard();
  int GetCurrentBoardIndex() { return GetCurrentBoard().GetIndex(); }
  void ResetBoardProgress();
  // The gift of a finished board waits until its box is opened.
  static std::optional<GiftRewardSource> GiftDue();
  static void MarkGiftOpened();
  static void ShowBoardPopup();  // while dice can be rolled

  // ---- the starter offer ----
  bool IsEligibleToShowStarterPack();  // true once a run, and its time begins
  bool IsStarterPackActive() const;
  TimeSpan GetStarterPackTimeLeft() const override;
  PurchaseModel GetStarterDicePack() const override;
  void MarkStarterPackPurchased() override;
  void TryPurchase(const PurchaseModel& purchase, Object* asker);
  // Nothing calls this yet.
  void AddPurchaseCompleteListener(Callback<void(bool, const PurchaseModel&)> listener);
  static void ShowStarterDicePackPopup();  // it leads back to the board

  // ---- the die on the word board ----
  static std::string DiceRollMoldkit();
  bool IsDiceRollShownThisLevel() const;
  bool IsDiceRollCollectedThisLevel() const { return eventProgress.DiceRollProgress.IsCollected; }
  LineWord* CurrentDiceRollWord() const;  // none unless it stands
  Cell* CurrentDiceRollCell() const;      // Nothing calls this yet.
  void OnDiceRollEndingAnimationFinished() { UpdateProgress(); }

  void Hack_ShowBoard(int boardIndex);

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord&) override { ReadEconomy(); }
  WonPrize Owes() override;
  bool EventCompleted() override { return IsEventEndedOffline(); }
  bool IsRewardReadyToCollect() override { return GiftDue().has_value(); }
  void MarkEventRewarded() override { MarkGiftOpened(); }
  bool OverrideEventButton() override { return true; }
  ProgressStamp LastProgress() override { return {eventProgress.LastProgressTimestamp}; }
  void OnMainMenuButtonPressed(bool connected) override;
  std::string GetGameButtonText() override;
  std::optional<EventProgress> GetProgressBar() override;
  void LoadEventListItemContent(MoldkitsFromFolder& loader) override;
  void OnWordRegionLoaded() override;
  void OnLevelComplete(int levelsProgressed) override;
  int GetMovingWordIndex() override;
  void OnPurchaseCompleted(const PurchaseModel& purchase) override;
  void OnPurchaseFailure(const PurchaseModel& purchase) override;

 private:
  void ReadEconomy();
  void KeepDice(int count, std::string_view of = {});
  BoardSpaceReward Pay(BoardSpaceReward reward);
  void NoteDiePlace();
  void CollectDie();
  void MissDie();

  Ref<DiceRollTile> die_;
  Event<bool, const PurchaseModel&> onPurchaseComplete;
};

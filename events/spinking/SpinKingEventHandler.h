#pragma once
// Spin King: a piece on the board of each level banks a spin, and spins are played on the event's
// slot machine. A spin's prize is due until it is paid, so no kill and no closing loses it.

#include "app/player/EventProgression.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/BoardListener.h"
#include "events/spinking/SpinKingSlotMachine.h"

class WGSpinKingSlotPopup;

class SpinKingEventHandler : public WGEventHandler, public BoardListener {
 public:
  struct SpinKingEcon {
    int InitialBaseSpins = 5, MaxBankedSpins = 10, EventMaxSpins = 250, LevelsShowPopup = 5;
  };
  static constexpr std::string_view SPINKING_EVENT_ID = "SpinKing";
  static inline Ref<SpinKingEventHandler> Instance;

  SpinKingEcon econ;
  bool isGotSpinInLevel = false;
  bool QAHACK_FreeSpins = false;

  // ---- kept ----
  int _bankedSpins = 0;
  int span = 0;  // spins played
  SpinKingSlotMachine::SpinType prizeDue = SpinKingSlotMachine::NoReward;
  int amountDue = 0;
  std::string dueBy;  // the id of that spin

  int BankedSpins() const { return _bankedSpins; }
  bool isBankedSpinsMax() const { return _bankedSpins >= econ.MaxBankedSpins; }
  bool isActive() { return !IsEventExpired() && !EventCompleted(); }
  bool PlayingChallenge() const;
  TimeSpan GetRemainingTime() { return GetTimeLeft(); }

  // ---- the piece of a level ----
  static int LastLevel();  // in which one was placed
  static bool IsSolvingInProgress();
  static void SaveEventProgress();
  void HandleSpinPieceCollected();

  // ---- the machine ----
  WGSpinKingSlotPopup* ShowSlotPopup();
  static bool CanBeWon(SpinKingSlotMachine::SpinType type);  // nothing for pets in a game without
  SpinKingOutCome Spin();                                    // spends one, and its prize is due
  void PayPrize(std::string_view petCard = {});              // cards go to that pet, or to any

  void Init(const EventRecord& record) override;
  WonPrize Owes() override;
  void MarkEventRewarded() override;
  bool EventCompleted() override { return span >= econ.EventMaxSpins; }
  bool IsChallengeCompleted() override { return EventCompleted(); }
  ProgressStamp LastProgress() override { return {"spin_last_progress"}; }
  void OnWordRegionLoaded() override;
  void OnValidWordSubmitted(Word word) override;
  void OnHintIncompleteWord(Word, Cell&) override { RemovePieceWhenExpired(); }
  void OnLevelComplete(int levelsProgressed) override;
  void OnMainMenuButtonPressed(bool) override;
  bool ShouldShowInDailyChallenge(bool state) override;
  int GetMovingWordIndex() override;
  std::string GetGameButtonText() override { return ToText(_bankedSpins); }
  std::optional<EventProgress> GetProgressBar() override;
  void LoadEventListItemContent(MoldkitsFromFolder& loader) override;
  void AppendLevelCompleteData(Json& facts) override;

 private:
  void ParseEventData();
  void Save() { kept_.SaveToJSON(); }
  void SendSpinsAmountToServer();
  void RemovePieceWhenExpired();
  int lastPopupShowLevel() const;

  OwnProgression kept_{*this, {.key = "spin_king_progress", .run = "run", .isEnciphered = false}};
};

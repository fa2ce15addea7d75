#pragma once
// The puzzle collection: every few levels a piece sits on a word of the board, each piece uncovers
// one of the sixteen tiles of a picture, and each whole picture pays a prize. The pictures come
// from the server, and none comes again before all have been seen.

#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventReward.h"
#include "events/frame/listeners/BoardListener.h"
#include "events/puzzle/PuzzleCollectionProgress.h"

class PuzzleCollectionHandler : public WGEventHandler, public BoardListener {
 public:
  using Names = std::vector<std::string>;
  using Tiles = std::vector<int>;

  static constexpr std::string_view PUZZLE_COLLECTION_EVENT_ID = "PuzzleCollection";
  static constexpr std::string_view DEFAULT_PUZZLE_IMAGE_FILE_EXTENSION = "png";
  static constexpr int DEFAULT_PIECES_TOTAL_COUNT = 16;
  static constexpr GameEventRewardType DEFAULT_REWARD_TYPE = GameEventRewardType::Coins;
  static constexpr int DEFAULT_REWARD_VALUE = 35;
  static inline Ref<PuzzleCollectionHandler> Instance;

  // ---- what is kept; all but the last go with the run ----
  static inline const PuzzleSetting<std::string> CurrentPuzzleName{"pzl_crt_nm"};
  static inline const PuzzleSetting<std::string> LastPuzzleName{"pzl_last_nm"};   // completed
  static inline const PuzzleSetting<Tiles> CurrentPuzzleProgress{"pzl_pc_rvld"};  // 1: uncovered
  static inline const PuzzleSetting<Tiles> NewPuzzlePieces{"pzl_pcs_new"};  // not yet seen to go
  static constexpr PuzzleSetting<int> RewardType{"pzl_rwdtype", int(DEFAULT_REWARD_TYPE)};
  static constexpr PuzzleSetting<int> RewardValue{"pzl_rwd", DEFAULT_REWARD_VALUE};
  static constexpr PuzzleSetting<bool> IsNewCycle{"pzl_evt_nw_ccl", true};  // no piece has come
  static constexpr PuzzleSetting<bool> IsFTUX{"pzl_ftux", true};
  static constexpr PuzzleSetting<bool> EarnedPuzzlePiece{"pzl_earned_pc"};  // the last one
  static constexpr PuzzleSetting<int> LifetimePuzzlesCompleted{"lftm_pzl_cmpltd"};

  // ---- pieces ----
  PuzzleCollectionV2_EventProgress eventProgress;
  Event<> OnPuzzlePieceCollected;
  bool PlayingChallenge();  // the level in play has a piece, had one, or gets one
  bool IsNewPuzzlePieceReady() const;
  bool IsSolvingInProgress() const;
  void SaveEventProgress();  // a piece was placed
  static int GetLevelInterval();
  void CollectPiece();
  void PuzzlePieceAnimationComplete();

  // ---- the puzzle ----
  static Tiles CurrentTiles();  // always sixteen
  static int RevealedCount();
  static bool HandleCurrentPuzzleProgression();  // uncovers a tile; true for the last
  void HandleCurrentPuzzleSolved();
  static std::string GetNewPuzzleName();              // empty when the event has no pictures
  static SpriteRef PictureOf(std::string_view name);  // none until it is downloaded

  // ---- its prize ----
  static EventReward Prize();
  static bool RewardWaits();
  void MarkEventRewarded() override;

  // ---- windows ----
  static void ShowPuzzleProgressPopup();
  static void ShowPuzzleCompletePopup();
  TimeSpan GetRemainingTime() { return GetTimeLeft(); }
  std::string GetEventExpireTime();       // "5 PM"
  std::string GetEventExpireDayOfWeek();  // "Sunday"

  // ---- for the debug pages ----
  void HackPuzzleSolution();
  static std::string GetAllPuzzles();
  static std::string GetCompletedPuzzles();

  // ---- WGEventHandler ----
  void Init(const EventRecord& event) override;
  bool IsEventValid() override { return !CurrentPuzzleName().empty(); }
  WonPrize Owes() override;
  void OnEventEnded() override;
  bool EventCompleted() override { return IsEventExpired(); }
  bool IsRewardReadyToCollect() override { return RevealedCount() == DEFAULT_PIECES_TOTAL_COUNT; }
  ProgressStamp LastProgress() override { return {kLastProgress}; }
  std::string GetMainMenuButtonText() override;
  std::optional<EventProgress> GetProgressBar() override;
  void OnMainMenuButtonPressed(bool) override { OnPressed(false); }
  void OnGameButtonPressed(bool) override { OnPressed(true); }
  void OnMenuLoaded() override { OfferWaitingReward(); }
  void OnGameSceneBegan() override;
  void OnWordRegionLoaded() override;
  int GetMovingWordIndex() override;
  void OnLevelComplete(int levelsProgressed) override;
  void AppendLevelCompleteData(Json& data) override;

 private:
  void OnPressed(bool inLevel);
  static constexpr std::string_view kLastProgress = "pzl_lst_prog_ts";
  void InitPuzzleCollectionInfo();
  void RefreshCurrentPuzzleInfo();
  static bool IsPuzzlePoolDepleted();
  void SetupNextPuzzle();
  static void ResetPuzzleProgress();
  void CheckIfCurrentPuzzleImageExists();
  void DownloadNewPuzzleImage();
  void Download(const std::string& name);
  void OnDownloaded(bool success, const std::string& data);
  static void OfferWaitingReward() {
    if (RewardWaits()) ShowPuzzleCompletePopup();
  }
};

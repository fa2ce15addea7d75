#pragma once
// Runs a visit to one mini-game: loads its scene, counts its levels through checkpoints and ranks,
// and knows the prices. The game's levels are played by Round.h, which tells it of each won or
// lost.

#include "app/KestrelSingleton.h"
#include "engine/draw/Sprite.h"
#include "minigames/frame/ranks/MinigameRanks.h"

#include <optional>

struct MiniGame;

namespace KVQ::Minigames {

class MinigameManager : public KestrelSingleton<MinigameManager> {
 public:
  Ref<SceneObject> curtain;  // lies over everything until the game is there
  Ref<SceneObject> waiting;  // on it: says that the game is still to come, and leads home
  Ref<Button> leaveButton;

  // These only grow while the player stays, whatever he restarts.
  int numVideosRequired = 1;
  int numCoinContinuesUsed = 0;

  MinigamePlayerData currentPlayerData;
  MinigameRankData currentRankData;
  Json currentKnobsData;  // the game's whole entry
  static constexpr int kCheckpointReward = 2;
  Decimal checkpointReward = kCheckpointReward, hintCost = 120, continueCost = 25,
          continueIncrement = 25;
  int currentPlayerLevel = 0;  // from 0, across the ranks
  int livesOfAContinue = 0;    // for the continue window, from a game that its table does not know

  Event<> OnContinueMinigame;          // paid for, after a failure
  Event<> OnRestartMinigame;           // the level is that of the last checkpoint again
  Event<> OnCheckpointRankUpContinue;  // after a won level that brought a window
  Event<> OnPauseClicked;
  Event<Json&> OnInjectTracking;
  Event<bool> TogglePopupWindow;  // true: a window covers all of the game; false: any has closed

  bool QAHACK_freeContinues = false;

  // ---- for the game ----
  void KeepCheckpoint();       // that the level just won reaches, though it counts only in a moment
  bool HandleLevelComplete();  // true: wait for OnCheckpointRankUpContinue
  bool HandleLevelFailed();    // wait for OnContinueMinigame or OnRestartMinigame
  void HandleHomeClicked(bool redirectToGameplay);
  // A window is up, or the player is on his way in or out: no clock may run, and nothing may move.
  bool IsInterrupted() const;

  // ---- which game ----
  static std::vector<std::string> gameSceneNames();  // Nothing calls this yet.
  static int currentMinigameIndex();
  static std::string CurrentMinigameScene();
  static std::string CurrentMinigameId();
  static std::string CurrentMinigameName();
  static TextureRef GetMainGameAdvert();  // Nothing calls this yet.
  static std::string GetMainGameName();

  // ---- where the player stands ----
  // Nothing calls these yet.
  const MinigamePlayerData& GetCurrentPlayerData() const { return currentPlayerData; }
  const MinigameRankData& GetRankData() const { return currentRankData; }
  const Json& GetCurrentKnobsData() const { return currentKnobsData; }
  const Decimal& GetCurrentCheckpointReward() const { return checkpointReward; }

  Decimal GetCurrentHintCost() const;
  int GetCurrentPlayerLevel() const { return currentPlayerLevel; }  // Nothing calls this yet.
  const MinigameLevelRank& GetCurrentRank() const { return RankAt(currentPlayerData.rankIndex); }
  const MinigameLevelRank& GetNextRank() const { return RankAt(currentPlayerData.rankIndex + 1); }
  const MinigameLevelRank& RankAt(int index) const;  // the nearest one, beyond the table
  int GetPlayerLevelInCurrentRank() const;
  int GetNextCheckpointLevel() const;  // 0: none ahead
  int GetLevelsToNextCheckpoint() const;
  int GetMaximumPlayerLevel() const;
  Decimal GetCurrentContinueCost() const;
  Decimal UnpaidReward() const;
  static std::string RewardSource(std::string_view minigameName);  // for tracking

  // ---- for the frame's windows ----
  void HandleGameContinue() { OnContinueMinigame(); }
  void HandleGameRestart();
  void HandleCheckpointRankUpContinue();
  void HandlePauseClicked();
  void ToggleExclusivePopup(bool showingPopup) { TogglePopupWindow(showingPopup); }
  // Towards the next continue, in whichever run and game that is.
  static int VideosWatched();
  static void SetVideosWatched(int videos);
  void AdWatched() { ++_session_adsWatched; }
  void Cointinue(const Decimal& cost) { _session_continuePurchased += cost; }
  void StartMinigameSession();
  void TrackMinigameSessionEnd();  // once a session
  // From a won checkpoint until the player goes on: the top bar stays full.
  bool celebrates() const { return celebrates_; }
  bool leaving() const;

  // ---- what is stored ----
  static MinigamePlayerData LoadMiniGameData(std::string_view minigameId);
  void UpdateGameplayDataFromKnobs(const Json& allMinigamesKnobs);
  void LoadCurrentPlayerData();
  const MinigamePlayerData& LoadPlayerDataFrom_Prefs();
  void SavePlayerDataTo_Prefs() const { Save(currentPlayerData); }
  void SaveCurrentPlayerData() const { SavePlayerDataTo_Prefs(); }

  // ---- for the debug panel ----
  bool& QAHACK_FreeContinues() { return QAHACK_freeContinues; }  // Nothing calls this yet.
  void QAHACK_IncrementCheckpoint();
  void QAHACK_DecrementCheckpoint();
  void QAHACK_IncrementRank() { MoveTo(currentPlayerData.rankIndex + 1, 0); }
  void QAHACK_DecrementRank() { MoveTo(currentPlayerData.rankIndex - 1, 0); }

  void OnStart() override;
  void OnPause(bool paused) override;
  void OnDestroyed() override;

 private:
  static const MiniGame* CurrentRow();
  std::optional<MinigamePlayerData> CheckpointAhead() const;
  static void Save(MinigamePlayerData data);
  Routine FetchPacks();
  Routine LoadGame();
  Routine GiveUp();
  void OpenCurtain() const;
  void ReadRanks(const Json& ranks);
  void MoveTo(int rankIndex, int checkpointLevel);

  int index_ = 0;
  std::string gameScene_;
  int packsToCome_ = 0;
  int _session_startLevel = 0, _session_adsWatched = 0;
  double _session_startTime = 0;
  Decimal _session_continuePurchased;
  bool sessionTracked_ = false, celebrates_ = false;
};

inline MinigameManager& Session() {
  return *MinigameManager::Instance();
}

}  // namespace KVQ::Minigames

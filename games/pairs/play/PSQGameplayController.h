#pragma once
// Runs one picture-pair level from start to end: makes or resumes it, keeps its clock, sells
// power-ups and continues, and ends it as won or lost. Either way the next level follows. The clock
// goes by real time, and only while the player can see and touch the board.

#include "app/KestrelSingleton.h"
#include "games/pairs/data/PSQLevel.h"

class FrameSkipper;
enum class TrackerPurchasePoints;

namespace KVQ::Pairsnap {

class PSQBoardController;
class PSQGridTile;
class PSQUIController;

class PSQGameplayController : public KestrelSingleton<PSQGameplayController> {
 public:
  enum class State { Playing, Completed, TimeOut, BombExploded };
  static constexpr std::string_view ON_BOMB_EXPLODES = "OnBombExplodes";

  Ref<PSQUIController> uiController;
  PSQLevel CurrentLevel;
  static bool& AdsDisplaying;  // an interstitial followed the last level

  State CurrentState() const { return state_; }
  bool IsPlaying() const { return state_ == State::Playing; }
  bool HasFailed() const { return state_ == State::TimeOut || state_ == State::BombExploded; }
  int TimeElapsed() const { return CurrentLevel.totalTime - CurrentLevel.timeRemaining; }
  int CurrentPoints() const { return CurrentLevel.Points; }

  // ---- the clock ----
  void StartTimer();  // unless something still holds it
  void PauseTimer();
  void PauseGame() { PauseTimer(); }
  void AddExtraTime(int seconds);

  // ---- from the board ----
  void OnBoardWasLoaded();
  void EarnPoints(int points) { CurrentLevel.Points += points; }
  void CollectItem(const PSQGridTile* tile);
  void OnBombExplodes();
  void OnLevelCompleted();

  // ---- for coins; who has too few is led to the store ----
  void OnClickHint();
  void OnClickShuffle();
  void OnChangeImageSet();
  void NoBombsSave();
  void ExtraTimeSave();

  // ---- losing ----
  static void ShowFailPopup();
  void LevelFailed() {  // the player gives up
    if (!ended_) NextLevel();
  }

  void QA_HACK_ExplodeBomb() { OnBombExplodes(); }
  void QA_HACK_SetTime(int seconds);

  void OnStart() override;
  void OnPause(bool paused) override;
  void OnFocus(bool focused) override { OnPause(!focused); }

 private:
  void InitKestrelSingleton() override;
  void Init();
  void OnWindowClosed();
  void UpdateTimer(double startTime, int startTimeRemaining);  // by Clock::realSeconds
  void SaveTime();
  void Fail(State why, float secondsToSeeIt);
  void AskHowToGoOn();
  void NextLevel();
  void ShowWhatIsWon();
  bool BuyPowerUp(int cost, std::string_view source, TrackerPurchasePoints point, int& inLevel,
                  int& inAll);
  bool BuyContinue(int cost, std::string_view source);
  void TrackLevelStart(std::string_view startEvent) const;
  void TrackLevelComplete() const;

  Ref<PSQBoardController> boardController;
  Ref<FrameSkipper> frameSkipper;
  State state_ = State::Playing;
  bool isInApp = true;
  bool ended_ = false;  // the player's level has risen
};

inline PSQLevel& PlayedLevel() {
  return PSQGameplayController::Instance()->CurrentLevel;
}

}  // namespace KVQ::Pairsnap

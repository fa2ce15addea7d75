/*
 * Runs a mini-game as a small state machine: a level is open, won, lost, resting or away. Play
 * ties the round to the session's events and adds a clock, whose Tick counts down the times that
 * Won, Lost or BeginAfter have set. Once the result has been seen, Count either has the next level
 * begin or gives way to a window, and one of the session's events then starts play again. Enter is
 * the way into a level, and it alone opens the stage for moves.
 */
#include "minigames/frame/Round.h"

#include "engine/play/Driver.h"
#include "engine/scene/World.h"
#include "minigames/frame/Hands.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/RunPurchases.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/frame/services/MinigameAudioController.h"

namespace KVQ::Minigames {

// Beside the manager, whose own routines and timers may end with each level.
class RoundClock : public Component {
 public:
  Round* round = nullptr;

  void OnUpdate() override { round->Tick(); }
};

Round* Round::Current() {
  return Scenes::FindFirst<Round>();
}

bool Round::TakesMoves() const {
  return !decided() && !IsFrozen() && !IsHeld();
}

int Round::PlayerLevel() const {
  const MinigameManager* const session = MinigameManager::Instance();
  return inMinigameFramework && session ? session->currentPlayerLevel : levelAlone_;
}

void Round::Play(std::string_view id, std::string_view shortName) {
  MinigameManager* const session = MinigameManager::Instance();
  // A game without an id joins whatever session there is; one with an id joins only its own.
  inMinigameFramework = session && (id.empty() || id == MinigameManager::CurrentMinigameId());
  if (inMinigameFramework) {
    session->OnRestartMinigame.Add(self(), [this] { Enter(&Round::OnRestartFromCheckpoint); });
    session->OnContinueMinigame.Add(self(), [this] { Enter(&Round::OnContinue); });
    session->OnCheckpointRankUpContinue.Add(self(), [this] {
      if (decided()) Enter(&Round::OnRankUpContinue);  // else it has begun beneath the window
    });
    session->OnInjectTracking.Add(self(),
                                  [this](Json& facts) { Instance_OnInjectTracking(facts); });
  } else if (!id.empty()) {
    Log::Error(shortName.empty() ? id : shortName,
               session ? ": Minigame Mismatch" : ": No Minigame Manager");
  }
  self()->object()->Add<RoundClock>()->round = this;
  if (auto* const audio = MinigameAudioController::Instance()) audio->StartMusic();
  Enter(&Round::OnRestartFromCheckpoint);
}

// ---- from level to level ----

static void UpdateTopBar() {
  if (auto* const bar = MinigamesCheckpointSlider::Instance()) bar->UpdateUI();
}

void Round::Enter(void (Round::*begin)()) {
  // Set before the call, as the game may call BeginAfter, Won or Lost in there, and the stage that
  // they set has to stay.
  stage_ = Stage::kOpen;
  (this->*begin)();
  UpdateTopBar();
}

void Round::BeginAfter(float seconds) {
  stage_ = Stage::kResting;
  left_ = seconds;
  if (seconds <= 0) Enter(&Round::BeginLevel);
}

void Round::Won(float seen, float rest) {
  if (decided()) return;
  if (inMinigameFramework) MinigameManager::Instance()->KeepCheckpoint();
  Decide(Stage::kWon, seen, rest);
}

void Round::Lost(float seen, float rest) {
  if (decided()) return;
  hasLife_ = TakeLife();
  Decide(Stage::kLost, seen, rest);
}

void Round::Decide(Stage result, float seen, float rest) {
  // Comes before Count, which may begin the next level at once: that one has to start with an
  // empty list of purchases.
  RunPurchases::LevelEnded();
  stage_ = result;
  // Won(1, 0.5) shows the result for one second, then rests for half a second before the next
  // level.
  left_ = seen;
  rest_ = rest;
  // With no time to show it, Count runs inside Won or Lost, so the next level may have begun when
  // they return.
  if (seen <= 0) Count();
}

void Round::Tick() {
  if (stage_ == Stage::kOpen || stage_ == Stage::kAway || IsFrozen() || IsHeld()) return;
  left_ -= Time::delta();
  // Sums of frame times are inexact, so a remainder within the slack counts as over.
  if (left_ > kTimeSlack) return;
  stage_ == Stage::kResting ? BeginNext() : Count();
}

void Round::Count() {
  const bool won = stage_ == Stage::kWon;
  // Away until a level is entered or a rest begins, so Tick can't count the same result twice.
  stage_ = Stage::kAway;
  if (!inMinigameFramework) return GoOnAlone(won);
  MinigameManager& session = *MinigameManager::Instance();
  if (won && session.HandleLevelComplete()) return GiveWay(Window::kCheckpoint);
  if (won || hasLife_) {
    // The bar shows the new state during the rest already; Enter updates it only when the level
    // begins.
    UpdateTopBar();
    return BeginAfter(rest_);
  }
  session.HandleLevelFailed();
  GiveWay(Window::kOffer);
}

void Round::GoOnAlone(bool won) {
  // True adds one. After a loss the number stays, so by default the same level begins again.
  levelAlone_ += won;
  Enter(won ? &Round::BeginLevel : &Round::OnRestartFromCheckpoint);
}

void Round::Instance_OnInjectTracking(Json&) {}

// ---- for the driver ----

DriverAnswer Round::Solve(Hands&, int) {
  return DriverAnswer::Error("there is nothing to solve");
}

// Ends when the next level has begun, or something has come in between.
DriverAnswer Round::SolveCurrent(Driver& driver, int moves) {
  Round& round = *Current();
  Hands hands(driver, *round.self());
  hands.AwaitScene();
  if (!hands.Await([&round] { return !round.decided(); }))
    return DriverAnswer::Error("no move can be made now");
  const DriverAnswer answer = round.Solve(hands, moves);
  if (answer.ok) hands.Await([&round] { return !round.decided(); });
  hands.AwaitScene();
  return answer;
}

static const DriverSolver solver({.name = "a mini-game",
                                  .present = [] { return Round::Current() != nullptr; },
                                  .solve = Round::SolveCurrent,
                                  .layer = 1,
                                  .help = [](Driver& driver) { return driver.Run("tap Hint"); }});

}  // namespace KVQ::Minigames

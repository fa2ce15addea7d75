#pragma once
// How a mini-game is played: level after level. Its manager derives from MinigameRules, says how a
// level begins, and calls Won or Lost:
//
//   class WhackGameManager : public MinigameRules<WhackGameManager> {
//     void Begin(int level) override;
//   };
//
// The rest is the same for all, and said here. The result is seen for as long as the game asks;
// then a won level counts, and a lost one costs a life or brings the offer to continue. The frame
// shows its windows, and calls Begin again. Until then no move counts.
//
// A pause or a window in that moment holds the result back. There is no pause after a win, by the
// button or by Back: quitting would lose it. Who quits, goes home or follows a link leaves the
// level there. That gains and costs nothing, and neither does a kill: a life is gone, and a
// checkpoint is kept, as soon as the level is decided.

#include "app/KestrelSingleton.h"

class Driver;
struct DriverAnswer;

namespace KVQ::Minigames {

class Hands;
class MinigameManager;

class Round {
 public:
  // What comes over the game until the player has chosen.
  enum class Window { kCheckpoint, kOffer, kEnd };

  static Round* Current();  // none outside a mini-game

  // Either ends the level, and only the first call counts. `seen`: the seconds for which the result
  // shows before it counts; `rest`: those from then to the next level.
  void Won(float seen = 0, float rest = 0);
  void Lost(float seen = 0, float rest = 0);
  bool decided() const { return stage_ != Stage::kOpen; }
  bool TakesMoves() const;  // not when it is decided, nor under a pause or a window
  int PlayerLevel() const;  // from 0; the frame's, or without one the game's own
  // Else it runs by itself: without lives, windows and reward, but with the same levels.
  bool inMinigameFramework = false;

  // ---- for the frame ----
  bool awaitsWin() const { return stage_ == Stage::kWon; }
  virtual void GiveWay(Window) {}
  static DriverAnswer SolveCurrent(Driver& driver, int moves);

 protected:
  ~Round() = default;

  // Joins the frame and begins the first level; for the end of OnStart. A game that says its id
  // keeps away from the frame of another one.
  void Play(std::string_view id = {}, std::string_view shortName = {});
  // Instead of the next level's beginning: it is only due then. Or at once, beneath a window.
  void BeginAfter(float seconds);
  void BeginNext() { BeginAfter(0); }

  // ---- what a game says ----
  virtual void Begin(int level) = 0;
  virtual void OnRankUpContinue() { Begin(PlayerLevel()); }  // after the window of a checkpoint
  virtual void OnContinue() { Begin(PlayerLevel()); }        // paid for, after the last life
  virtual void OnRestartFromCheckpoint() { OnContinue(); }   // also at first
  virtual bool TakeLife() { return false; }                  // false: no other one is left
  virtual bool IsFrozen() const { return false; }            // by a lesson of its own
  virtual void Instance_OnInjectTracking(Json& dictionary);
  virtual void GoOnAlone(bool won);
  virtual DriverAnswer Solve(Hands& hands, int moves);
  virtual Component* self() = 0;

 private:
  friend class RoundClock;
  enum class Stage { kOpen, kWon, kLost, kResting, kAway };

  void Decide(Stage result, float seen, float rest);
  void Enter(void (Round::*begin)());
  void BeginLevel() { Begin(PlayerLevel()); }
  void Tick();
  void Count();

  Stage stage_ = Stage::kAway;
  float left_ = 0, rest_ = 0;  // seconds
  bool hasLife_ = false;       // after a lost level
  int levelAlone_ = 0;
};

// `Kind`: a Round that several games share.
template <class T, class Kind = Round>
class MinigameRules : public KestrelSingleton<T>, public Kind {
 private:
  Component* self() final { return this; }
};

}  // namespace KVQ::Minigames

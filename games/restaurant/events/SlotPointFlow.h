#pragma once
// What every event of points does at the slot machine, on the object of its handler: points times
// the bet fly to the bar, rewards that are reached are offered one after another while the spin
// waits, and the odds follow how fast the player earns. When it goes, so do its hold and its odds.

#include "engine/scene/Component.h"
#include "events/frame/listeners/SlotListener.h"
#include "games/restaurant/odds/OutcomeTable.h"

class PointEventHandler;

namespace Larderlux {

class LDQEventUIController;

class SlotPointFlow : public Component {
 public:
  struct Rules {
    std::string_view source;  // of its rewards, for tracking
    OutcomeTable::Id usualOdds, oddsWhenAhead;
  };
  static SlotPointFlow* AddTo(PointEventHandler& handler, const Rules& rules);

  // ---- points; each takes what a deed is worth at a bet of one ----
  // The spin that has begun will bring so many, also if the game is killed on the way: how its
  // attack or raid ends is settled with it.
  void Expect(int points);
  int Expected() const;  // they count, though the event may end before the spin
  void CountExpected();  // now
  int Earn(int points);  // counts and uploads them; how many that were

  // Holds the spin until they have landed and every reward that they reach is collected.
  void Show(int points, bool onlyAnimateProgressBar);
  SceneObject* OfferReward();  // its window; none while points fly or another reward is on show

  // ---- odds ----
  void SetOdds(OutcomeTable::Id odds);
  void FollowAverage();  // when the reels have stopped
  void GiveOddsBack();

  void OnDestroyed() override { GiveOddsBack(); }

 private:
  bool Counts() const;
  std::string OwedKey() const;
  void Count(int points);
  void Hold();
  void Landed();
  void RewardClosed();
  void Release();
  void CatchUp();

  Ref<PointEventHandler> handler_;
  Rules rules_{};
  Ref<LDQEventUIController> flyingOn_;
  OutcomeTable::Id odds_ = OutcomeTable::Id::Default;  // that it asked for last
};

// An event of points at the slot machine, from its handler for all games. It makes `flow_` itself.
template <class Handler>
class AtSlotMachine : public Handler, public SlotListener {
 public:
  void Dispose() override {
    Handler::Dispose();
    flow_->GiveOddsBack();
  }
  void OnAllReelsStopped() override { flow_->FollowAverage(); }
  int PointsToCome() override { return flow_->Expected(); }
  void CountPointsToCome() override { flow_->CountExpected(); }

 protected:
  Ref<SlotPointFlow> flow_;
};

}  // namespace Larderlux

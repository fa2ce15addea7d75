#pragma once
// What the events of points ask of the game that they run in.

#include "app/Steps.h"
#include "events/frame/kit/EventReward.h"

class SceneObject;
class WGEventHandler;

// A reward to be handed over. The window pays it and runs `onCollect` in the same frame, so that
// both are saved together.
struct RewardOffer {
  WGEventHandler* event;
  LDQEventRewardData reward;
  std::string source;  // for tracking
  std::string once;    // see WonPrize
  Action onCollect, onClose;
  bool overWindows = true;  // as a fly-out; else it takes its turn among the windows
};

// Points on their way to an event's button or bar.
struct PointGain {
  WGEventHandler* handler;
  int from = 0, points = 0;
  int required = 0;  // where a bar is shown
  bool onlyAnimateProgressBar = false;
  Action onComplete;
};

struct PointEventHooks {
  static inline Lasting<PointEventHooks> Get;

  // ---- where there is a slot machine ----
  Question<int> spinBalance{"PointEventHooks.spinBalance"};
  Question<std::string> slotOutcomeTable{"PointEventHooks.slotOutcomeTable"};  // its name

  // ---- where points are won in word levels; each gives its window ----
  Question<SceneObject*, const RewardOffer&> showReward{"PointEventHooks.showReward"};
  // After a mystery chest. The level does not end while it plays.
  Question<SceneObject*, const PointGain&> showChestGain{"PointEventHooks.showChestGain"};
  Question<SceneObject*, const PointGain&> showBarGain{"PointEventHooks.showBarGain"};
};

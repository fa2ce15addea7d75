#pragma once
// All tweens on their way, moved once a frame between routines and late updates. Only Tween.cpp
// starts and searches them.

#include "engine/data/Lasting.h"
#include "engine/scene/tweens/TweenState.h"

#include <memory>

class RunningTweens {
 public:
  static std::shared_ptr<TweenState> Start(std::shared_ptr<TweenState> tween);

  // Visits all, those in sequences too, until one answers true.
  static bool Any(const auto& visit) {
    for (size_t i = 0; i < All().size(); ++i) {  // visits may start new ones
      const std::shared_ptr<TweenState> tween = All()[i];
      if (!tween->inSequence && AnyIn(*tween, visit)) return true;
    }
    return false;
  }

 private:
  static inline Lasting<std::vector<std::shared_ptr<TweenState>>> All;
  static void Frame();
  static void Tidy();

  static bool AnyIn(TweenState& tween, const auto& visit) {
    if (visit(tween)) return true;
    for (const auto& nested : tween.nested())
      if (AnyIn(*nested, visit)) return true;
    return false;
  }
};

#pragma once
// Leads a player who tapped a notification to the place that it names, and has what it promised
// handed out, whether the game was in the background or had to start. A game with deep links leaves
// the leading to them; they run Followed with what they do not see to themselves.

#include "app/Steps.h"
#include "engine/scene/Component.h"

class TappedNotification : public Component {
 public:
  // With its data, once. Whoever can give a "hint" or "credits" saves the debt within this frame.
  static inline Lasting<Steps<const Json&>> Followed;

  void OnStart() override { FollowSoon(); }
  void OnPause(bool paused) override {
    if (!paused) FollowSoon();
  }

 private:
  void FollowSoon();
  void Follow();
};

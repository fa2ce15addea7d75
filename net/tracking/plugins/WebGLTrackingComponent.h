#pragma once
// Nothing uses this yet. Tracking for a game that runs in a browser, in place of TrackingComponent:
// product analytics, and the social network by way of the page around the game.

#include "net/tracking/Tracker.h"
#include "net/tracking/TrackingComponent.h"

class WebGLFacebookTracker : public Tracker {
 public:
  void trackEvent(std::string_view eventName, Json& data) override;
};

class WebGLTrackingComponent : public TrackingComponent {
 public:
  using TrackingComponent::TrackingComponent;

  void TrackSession(bool sessionEnded);
  void TrackLogin(bool hasReward);  // by a link that gave the player something

  void initializeOnMainThread() override;
  void onApplicationPause(bool paused) override;
};

/*
 * Sets up tracking in a browser and turns pausing and resuming into session and login events.
 * Initializing adds both trackers first, then reports launch, session and login in that order.
 */
#include "net/tracking/plugins/WebGLTrackingComponent.h"

#include "app/App.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/plugins/AmplitudePlugin.h"
#include "platform/WebPage.h"

void WebGLFacebookTracker::trackEvent(std::string_view eventName, Json&) {
  // Only the name reaches the page; the facts are dropped.
  WebPage::Call("window.Facebook.trackFBEvent", {std::string(eventName)});
}

void WebGLTrackingComponent::initializeOnMainThread() {
  const auto amplitude = std::make_shared<AmplitudePlugin>();
  for (const std::string_view event :
       {Events::LOGIN, Events::SESSION_START, Events::SESSION_ENDS, Events::TRANSACTION,
        Events::WG_FREE_COINS, Events::OUT_OF_CREDITS, Events::LEVEL_UP, Events::WG_LEVEL_START,
        Events::WG_CREDITS_SPENT, Events::WG_LEVEL_COMPLETE, Events::WG_LEVEL_END,
        Events::DEEPLINK_PARSED, Events::LUCKY_DAY, Events::WG_DAILY_CHALLENGE_STAGE_COMPLETE}) {
    amplitude->AddEvent(event);
  }
  // The trackers are added before the launch is tracked, so that they are there to receive it.
  App::Tracker()->addTracker(amplitude);
  App::Tracker()->addTracker(std::make_shared<WebGLFacebookTracker>());
  FinishInitializing();

  App::Tracker()->track(Events::APP_LAUNCHED);
  TrackSession(false);
  TrackLogin(false);
}

void WebGLTrackingComponent::onApplicationPause(bool paused) {
  // Leaving the page ends the session, but coming back reports a login and no new session start.
  if (paused)
    TrackSession(true);
  else
    TrackLogin(false);
}

void WebGLTrackingComponent::TrackSession(bool sessionEnded) {
  // The base class must be named, as the version with one parameter hides its own.
  if (!sessionEnded) return TrackingComponent::TrackSession(false, false);
  const Json facts = Json().Set("Minimize App", true).Set("Session Duration", SessionDuration());
  App::Tracker()->track(Events::SESSION_ENDS, facts);
}

void WebGLTrackingComponent::TrackLogin(bool hasReward) {
  TrackStart(hasReward ? AppLaunchTriggers::Deeplink : AppLaunchTriggers::Organic,
             hasReward ? "Currency_Reward" : "", Json().Set("login_referal", ""));
}

/*
 * Starts tracking and reports sessions and logins. The start waits for consent if that is needed,
 * makes the trackers, describes player and device to them, and then releases the events that came
 * too early. After that, each pause reports the end of a session, and each return restarts the
 * clock and reports a login with what brought the player here. The start time in `session` links
 * these steps: it is sent with the login and gives the duration at the end.
 */
#include "net/tracking/TrackingComponent.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "engine/data/Clock.h"
#include "engine/scene/World.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/plugins/AdjustTracking.h"
#include "net/tracking/plugins/AmplitudePlugin.h"
#include "net/tracking/plugins/FirebasePlugin.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/Hardware.h"
#include "platform/NotificationTray.h"

static const AppComponentOf<TrackingComponent> registered(kAllGames, "WordTrackingComponent", 3);

using AppLaunchTriggers = TrackingComponent::AppLaunchTriggers;

// True only from a start that stopped for want of consent until ConsentGiven.
static bool& awaitsConsent = PerWorld(false);
static std::vector<Action>& earlyEvents = PerWorld();  // from before the trackers are ready
static struct { DateTime start = Clock::utcNow(); }& session = PerWorld();

TrackingComponent::TrackingComponent(std::string_view gameName, std::string_view receiver)
    : AppComponent(gameName, receiver) {
  componentName = "TrackingComponent";
}

// ---- start ----

void TrackingComponent::ConsentGiven() {
  // The exchange clears the flag before starting, so a second call, or one while no start is
  // waiting, does nothing.
  if (std::exchange(awaitsConsent, false))
    App::GetComponent<TrackingComponent>()->initializeOnMainThread();
}

void TrackingComponent::initializeOnMainThread() {
  // Asked again on the call from ConsentGiven: if consent is still to be shown, the start stops
  // here once more.
  awaitsConsent = App::Player()->properties->ShouldShowGdprConsent();
  if (awaitsConsent) return;
  // Whatever fails, the events that wait must not wait for ever.
  Guard::Run(this, [this] {
    // The trackers come first because identify and the device facts reach only those already
    // added. All of this precedes FinishInitializing, so that the waiting events find the player
    // identified and described.
    MakeTrackers();
    App::Tracker()->identify(DeviceIdPlugin::GetDeviceId());
    DescribeDevice();
    hooks().trackersReady.Run();
  });
  FinishInitializing();
  App::Tracker()->track(Events::APP_LAUNCHED, "Count", "1");
  LoginWithoutLink();
}

void TrackingComponent::MakeTrackers() {
  const ApplicationConfig& config = *App::Configuration()->appConfig;
  amplitude_ =
      std::make_shared<AmplitudePlugin>(config.amplitudeApiKey, DeviceIdPlugin::GetDeviceId());
  for (const std::string_view event : Events::ForAnalytics()) amplitude_->AddEvent(event);

  adjustTracking_ = std::make_shared<AdjustTracking>(config.Key("adjustAppToken").value_or(""));
  adjustTracking_->LinkTokens(*App::Configuration()->adjustConfig);
  const auto firebase = std::make_shared<FirebasePlugin>();
  for (const std::string& event : Events::Milestones()) {
    adjustTracking_->AddEvent(event);
    firebase->AddEvent(event);
  }

  // This is also the order in which they get each event.
  App::Tracker()->addTracker(amplitude_);
  App::Tracker()->addTracker(adjustTracking_);
  App::Tracker()->addTracker(firebase);
}

// With all events, and of the player.
static void TellOfPlayer(std::string_view name, const std::string& value) {
  App::Tracker()->superProperty(name, value);
  App::Tracker()->peopleProperty(name, value);
}

void TrackingComponent::DescribeDevice() {
  TellOfPlayer(Events::BUCKET, App::Player()->playerBucket);
  TellOfPlayer(Events::PROCESSOR_TYPE, Hardware::ProcessorType());
  TellOfPlayer(Events::PROCESSOR_COUNT, ToText(Hardware::ProcessorCount()));
  TellOfPlayer(Events::SYSTEM_MEMORY_SIZE, ToText(Hardware::SystemMemory()));
  TellOfPlayer(Events::GRAPHICS_MEMORY_SIZE, ToText(Hardware::GraphicsMemory()));
  TellOfPlayer(Events::GRAPHICS_DEVICE_NAME, Hardware::GraphicsName());
  TellOfPlayer(Events::GRAPHICS_DEVICE_VENDOR, Hardware::GraphicsVendor());
}

void TrackingComponent::WhenInitialized(Action track) {
  constexpr size_t kMost = 1000;  // if the start never comes
  // When the list is full, the newest events are dropped and the first 1000 kept.
  if (earlyEvents.size() < kMost) earlyEvents.push_back(std::move(track));
}

void TrackingComponent::FinishInitializing() {
  // Set before the replay, whose calls go through TrackerManager::track and would otherwise be put
  // back to wait.
  initialized_ = true;
  // The list is emptied before the first call, so an event added meanwhile cannot disturb the
  // loop.
  for (const Action& track : std::exchange(earlyEvents, {})) Guard::Call<>(track);
}

void TrackingComponent::onInitialServerUpdate() {
  if (App::Player()->isNew) TellOfPlayer(Events::CURRENT_LEVEL, ToText(MetaGame().PlayerLevel()));
}

// ---- sessions ----

void TrackingComponent::onApplicationPause(bool paused) {
  if (paused)
    TrackSession(true, false);
  else
    LoginWithoutLink();
}

// The feature that follows links knows how the player came, and reports the login itself.
void TrackingComponent::LoginWithoutLink() {
  if (hooks().moreGamesReferral.answered()) return;
  // Restarts the clock first, since TrackLogin sends that time as "Time Started".
  TrackSession(false, false);
  TrackLogin("", NotificationTray::Tapped()["notification_type"].Text());
}

std::string TrackingComponent::SessionDuration() {
  const double seconds = (Clock::utcNow() - session.start).totalSeconds();
  // A clock that was set back gives a negative span, which counts as 0. 3725.4 seconds are rounded
  // to 3725.
  return PlainAmountText(std::lround(std::max(0.0, seconds)), "#,##0");
}

void TrackingComponent::TrackSession(bool sessionEnded, bool quitButton) {
  if (App::IsQuitting()) return;
  // A beginning only restarts the clock; TrackStart is what reports it.
  if (!sessionEnded) {
    session.start = Clock::utcNow();
    return;
  }
  Json facts;
  facts.Set(quitButton ? "Quit Button" : "Minimize App", true);
  facts.Set("Session Duration", SessionDuration());
  facts.Set("Intent", NameOf(currentIntent_));
  MetaGame().AddSessionEndProperties(facts);
  App::Tracker()->track(Events::SESSION_ENDS, facts);

  // The intent counts for one pause only: reset to None here, it cannot be reported again with the
  // next.
  lastIntent_ = std::exchange(currentIntent_, AppPauseIntent::None);
}

static std::pair<AppLaunchTriggers, std::string> LaunchedBy(std::string_view fromDeeplink,
                                                            std::string_view notificationType) {
  using enum AppLaunchTriggers;
  // The order is the precedence: a notification beats a link, and both beat the referral.
  if (!notificationType.empty()) return {Push_Notification, std::string(notificationType)};
  if (!fromDeeplink.empty()) return {Deeplink, std::string(fromDeeplink)};

  constexpr std::string_view kBonus = "networkbonus", kGame = "gameoftheweek";
  const std::string referral = TrackingComponent::hooks().moreGamesReferral();
  // The value is whatever follows the last match: "a_gameoftheweek12" gives "12". Checked before
  // kBonus, so a referral with both words counts as GameOfTheWeek.
  if (const size_t at = referral.rfind(kGame); at != referral.npos)
    return {GameOfTheWeek, referral.substr(at + kGame.size())};
  if (const size_t at = referral.find(kBonus); at != referral.npos)
    return {MoreGames, referral.substr(at + kBonus.size())};
  return {Organic, ""};
}

void TrackingComponent::TrackLogin(std::string_view fromDeeplink,
                                   std::string_view notificationType) {
  const auto [trigger, value] = LaunchedBy(fromDeeplink, notificationType);
  TrackStart(trigger, value);
  // The type becomes part of the event's name, so each type of notification is an event of its
  // own.
  if (trigger == AppLaunchTriggers::Push_Notification)
    App::Tracker()->track(Concat(Events::NOTIFICATION_OPEN, notificationType), "Count", 1);
}

void TrackingComponent::TrackStart(AppLaunchTriggers trigger, std::string_view value, Json facts) {
  facts.Set("local_time", Clock::localNow().Format("yyyy-MM-dd HH:mm:ss"));
  facts.Set("login_trigger", NameOf(trigger)).Set("login_trigger_value", value);
  facts.Set("Time Started", ToText(session.start));
  App::Tracker()->track(Events::SESSION_START, facts);
  // Only after the old time was sent above; the duration is counted from this report on.
  session.start = Clock::utcNow();
}

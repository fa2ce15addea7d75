#pragma once
// Sets tracking up at the start of the game: makes the trackers, says what each is told, introduces
// the device. Afterwards it reports when the player comes and goes, and why.

#include "app/Steps.h"
#include "app/start/AppComponent.h"
#include "engine/data/Names.h"
#include "engine/scene/World.h"

#include <memory>
#include <string_view>

class AdjustTracking;
class AmplitudePlugin;

class TrackingComponent : public AppComponent {
 public:
  // Why the player leaves the game for a while. Whoever sends the player out sets it just before.
  enum class AppPauseIntent {
    None,
    HelpShift,
    Transaction,
    Ads,
    Facebook,
    SmsInviter,
    Ratings,
    Share,
    Incentive,
    Twitter,
    ChallengeFriend
  };
  static AppPauseIntent CurrentIntent() { return currentIntent_; }  // None again once he is away
  static void SetCurrentIntent(AppPauseIntent intent) { currentIntent_ = lastIntent_ = intent; }
  // Stays, for those who look at it when the player is back.
  static AppPauseIntent LastIntent() { return lastIntent_; }

  // What brought the player here.
  enum class AppLaunchTriggers {
    Organic = 1,
    Push_Notification,
    Deeplink,
    MoreGames,
    GameOfTheWeek
  };

  TrackingComponent(std::string_view gameName, std::string_view receiver);

  // `sessionEnded`: the player leaves, with or without the quit button. Else a session starts.
  static void TrackSession(bool sessionEnded, bool quitButton);
  // The player is here; either text may be empty.
  static void TrackLogin(std::string_view fromDeeplink, std::string_view notificationType);

  // Until the trackers are ready, what is to be tracked waits.
  static bool hasFinishedInitializing() { return initialized_; }
  static void WhenInitialized(Action track);
  static void FinishInitializing();
  // Where the player must be asked for consent, no tracker is made before this.
  static void ConsentGiven();
  virtual std::string getPlayerVirtualCurrencies() const { return {}; }  // for the support desk

  // Nothing calls this yet.
  const std::shared_ptr<AmplitudePlugin>& Amplitude() const { return amplitude_; }
  const std::shared_ptr<AdjustTracking>& Adjust() const { return adjustTracking_; }

  // Where higher floors plug themselves in.
  struct Hooks {
    Steps<> trackersReady;  // the support desk starts here
    // By which of our other games the player came. Who answers also calls TrackLogin at each start
    // and return; until then they count as organic.
    Question<std::string> moreGamesReferral{"TrackingComponent.moreGamesReferral"};
  };
  static inline Lasting<Hooks> hooks;

  bool RunInMainThread() const override { return true; }
  void initializeOnMainThread() override;
  void onInitialServerUpdate() override;
  void onApplicationPause(bool paused) override;

 protected:
  static std::string SessionDuration();  // as sent: whole seconds so far, "1,235"
  static void TrackStart(AppLaunchTriggers trigger, std::string_view value, Json facts = {});

 private:
  void MakeTrackers();
  static void DescribeDevice();
  static void LoginWithoutLink();

  static inline AppPauseIntent &currentIntent_ = PerWorld(AppPauseIntent::None),
                               &lastIntent_ = PerWorld(AppPauseIntent::None);
  static inline bool& initialized_ = PerWorld(false);

  std::shared_ptr<AmplitudePlugin> amplitude_;
  std::shared_ptr<AdjustTracking> adjustTracking_;
};
ENUM_NAMES(TrackingComponent::AppPauseIntent, None, HelpShift, Transaction, Ads, Facebook,
           SmsInviter, Ratings, Share, Incentive, Twitter, ChallengeFriend)
ENUM_NAMES(TrackingComponent::AppLaunchTriggers, Organic, Push_Notification, Deeplink, MoreGames,
           GameOfTheWeek)

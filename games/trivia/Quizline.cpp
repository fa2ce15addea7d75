// The trivia game: three categories to choose from, a few questions, a chest.

#include "games/trivia/Quizline.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/econ/EconConfig.h"
#include "economy/ads/popups/VideoReward.h"
#include "economy/subscriptions/SubscriptionHandler.h"
#include "features/dailybonus/WGDailyBonusManager.h"
#include "games/trivia/QZRGameplayBehavior.h"
#include "games/trivia/QZRMetaGameBehavior.h"
#include "games/trivia/econ/QZREcon.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "social/clubscreens/ClubStyle.h"
#include "social/contests/ContestStyle.h"

// Constructed during static initialisation, so it hands over factories and a lambda to be called
// later instead of building the behaviours itself. A behaviour class of this game takes effect by
// being named here.
static const GameTypes::Entry quizline({
    .id = GameId::Quizline,
    .econ = GameTypes::Make<GameEcon, QZREcon>,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, QZRGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, QZRMetaGameBehavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, QZRHackBehavior>,
    .configure =
        [](AppConfigs& configs) {
          configs.econConfig->CreditPackMultiplier = 1;
          configs.econConfig->LimitedTimeBundle = "quizline_bundle1";
        },
});

// ---- what the shared floors ask of it ----

static const Answer clubs(kTrivia, ClubStyle::OfThisGame(), [] {
  // Fields that are not named keep the defaults of ClubStyle, so a new field there applies here
  // without a change.
  return ClubStyle{.teasesWithCoins = false,
                   .offlineAsFlyout = true,
                   .benefitsInside = true,
                   .pointsTimesTicket = true};
});
static const Answer contests(kTrivia, ContestStyle::OfThisGame(), [] {
  // The intro window is given as text, so the compiler will not notice if that window is renamed.
  return ContestStyle{.paysGems = true,
                      .scoresInFull = true,
                      .spellsTime = true,
                      .pluralName = true,
                      .playsQuizzes = true,
                      .leaderboardIntro = "QZRLeaderboardIntroPopup"};
});
// Gems are also the default reward of VideoOffer in QZRMetaGameBehavior.cpp. Nothing ties the two
// together, so a change of currency has to be made in both.
static const Answer videoPays(kTrivia, WGDailyBonusManager::VideoPays(),
                              [] { return CurrencyRewardType::Gems; });
static const Step trialStarted(kTrivia, SubscriptionHandler::TrialStarted(), 0, [] {
  // The purchase point is read when the trial starts, not at registration, so it is the one set
  // last before that.
  App::Tracker()->track(Events::SUBSCRIPTION_TRIAL_START,
                        Json().Set("Entry Point", ToText(PurchasePoint::current)));
});

// Where the floors below reach the clubs, in every game.

#include "app/App.h"
#include "app/Features.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/econ/GameEcon.h"
#include "app/player/PlayerHooks.h"
#include "economy/subscriptions/screens/WGSubscriptionButton.h"
#include "events/frame/EventHooks.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesTracker.h"
#include "social/identity/SocialManager.h"

namespace KVQ::Social::Leagues {
namespace {

// Asked anew at each use, because the answers and steps below are set up before the clubs need
// exist. It may be null, so they test it first.
LeaguesDataController* Store() {
  return LeaguesManager::DAO();
}

// Without a store the unlock level is -1 instead of the one from the game's economy.
const Feature clubs(
    kAllGames, "clubs", [] { return Store() ? App::getGameEcon()->leaguesUnlockLevel : -1; },
    {.order = 50,
     .name = LocalizedText("leagues", "Leagues"),
     .soon = {"feat_unlk4_pnl",
              LocalizedText("notif_teaser_4",
                            "Leagues unlock soon! Keep playing to join your friends and compete!")},
     .invitation = {"soc_pnl",
                    LocalizedText(
                        "notif_social",
                        "Which one of your friends is playing? Join a Club to find out!")},
     .invitesFromDay = 2});

// Empty text stands for no club, and equally for a club whose record is not known yet.
const Answer club(kAllGames, BehaviorHooks::Get().playersClub, [] {
  return Store() && Store()->MyGuild() ? Concat(Store()->MyGuildServerId()) : std::string();
});

const Answer identity(kAllGames, SocialManager::ClubProfile(),
                      []() -> std::optional<SocialManager::Identity> {
                        // No store gives no identity at all. With one, MyProfile falls back to a
                        // dummy profile, so both fields can be read before the server has told who
                        // the player is.
                        if (!Store()) return {};
                        return {{Store()->MyProfile()->Name, Store()->MyProfile()->AvatarId}};
                      });

const Step stars(kAllGames, PlayerHooks::Get().starsChanged, 0, [](int) {
  if (Store()) Store()->SyncGoldenCurrency();
});

// The flag is passed on as it came.
const Step profile(kAllGames, PlayerHooks::Get().profileChanged, 0, [](bool surely) {
  if (Store()) Store()->UpdateMyProfileInfo(surely);
});

const Step sold(kAllGames, EventHooks::Get().goldenCurrencySold, 0, LeaguesManager::OnAppleAwarded);

// Reported as an empty answer from the server, so whoever listens for that notice handles both
// alike. Without a store nobody is told.
const Step offline(kAllGames, WGSubscriptionButton::OfflineInClubs(), 0, [] {
  if (Store()) LeaguesManager::NOTIFY_API()->Notify(LeaguesNotifyType::OnError_Null_Response);
});

const Step facts(kAllGames, AmplitudePluginHelper::PlayerFacts(), 5,
                 LeaguesTracker::InjectLeaguesPlayerGlobals);

}  // namespace
}  // namespace KVQ::Social::Leagues

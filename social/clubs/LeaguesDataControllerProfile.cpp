// Keeps the player's club profile in step with the player.

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "common/Localization.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesTracker.h"
#include "social/identity/SocialManager.h"
#include "ui/menus/settings/SettingsHooks.h"

namespace KVQ::Social::Leagues {

static bool LoggedIn() {
  return SettingsHooks::Get().loggedIn();
}

static void FillFromPlayer(Profile& profile) {
  const PlayerProperties& player = *App::Player()->properties;
  // ProfileNeedsUpdate compares the id, the level and the login with the player, but not the
  // WordIQ. A change of that alone sends nothing and goes out with the next update.
  profile.FacebookId = player.offline_fb_id;
  profile.Level = MetaGame().PlayerLevel();
  profile.UseFacebook = LoggedIn();
  profile.SetWordIQ(player.PlayerIQ);
}

// That the server doesn't know.
static bool HasNewIdentity(const Profile& me) {
  // Strictly less, so equal times mean there is nothing new. With nameChanged at 100 and a last
  // change at 120 the name is new, with both at 120 it is not.
  return me.nameChanged < LeaguesTracker::LastNameChange() ||
         me.avatarChanged < LeaguesTracker::LastAvatarChange();
}

// He may have changed them on another device, or here while the server didn't hear of it.
void LeaguesDataController::JoinIdentity(Profile& told) {
  PlayerProperties& player = *App::Player()->properties;
  if (told.Name == Profile::kNoName) return;
  // Each value goes in with the time of its change. Afterwards the player's values are copied
  // back, so that both sides agree whichever one was kept.
  player.TakeName(told.Name, told.nameChanged);
  player.TakeAvatar(told.AvatarId, told.avatarChanged);
  told.Name = player.profile_name;
  told.AvatarId = player.profile_avatar_id;
}

bool LeaguesDataController::ProfileNeedsUpdate() const {
  const Profile& me = *MyProfile();
  const Player& player = *App::Player();
  // The stars are compared with told_ and not with me, because SyncGoldenCurrency writes the
  // player's own stars into me and the two would then be equal.
  return me.Name == Profile::kNoName || me.FacebookId != player.properties->offline_fb_id ||
         me.UseFacebook != LoggedIn() || me.AvatarId == -1 ||
         me.Level != MetaGame().PlayerLevel() || told_.goldenCurrency != player.stars() ||
         HasNewIdentity(me);
}

void LeaguesDataController::UpdateMyProfileInfo(bool force) {
  // Force skips both tests. Without it, a profile that needs an update still waits while a wish is
  // open.
  if (!force && (!ProfileNeedsUpdate() || LeaguesServerController::IsWishOpen())) return;
  UpdateMyProfileBeforeSync();
  SendProfile();
}

void LeaguesDataController::UpdateMyProfileBeforeSync() {
  Profile& me = *MyProfile();
  if (me.Name == Profile::kNoName) {
    me.AvatarId = SocialManager::AvatarID();  // first: a profile with a name is asked itself
    me.Name = SocialManager::ProfileName();
  }
  JoinIdentity(me);
  FillFromPlayer(me);
  SyncGoldenCurrency();
  // Posted last, so that whoever listens finds the new stars in the profile already.
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnStarsUpdated");
}

void LeaguesDataController::UpdateLocalProfile() {
  FillFromPlayer(*MyProfile());
  SyncGoldenCurrency();
  SendProfile();
}

// What else has changed meanwhile the next refresh tells.
static bool IsIdentityOnItsWay(const Profile& me) {
  // Only the last open order counts. If A and then B are on their way and the player returns to A,
  // the last one says B, so A is sent again.
  const auto sent = Orders::AllOpen(Concat("/memberships/", me.ServerId));
  return !sent.empty() && sent.back()["name"].Text() == me.Name &&
         sent.back()["avatar"].Int() == me.AvatarId;
}

void LeaguesDataController::SendProfile() {
  const Profile& me = *MyProfile();
  if (MyId == -1) return;  // the first answer sets off an update of its own
  if (IsIdentityOnItsWay(me)) return;
  const Deeds::TimePasses noDeed;  // what he has changed himself is one already
  const std::string ifRefused =
      Localization::Localize("profile_refused", "Your new name or picture couldn't be saved.");
  // The refusal text goes along only with a new name or picture. HandleError takes an empty text
  // for an ordinary error, and any other for something the player must be told about.
  LeaguesManager::API()->UpdateUserInfo(
      me,
      {.onComplete = {this, &LeaguesDataController::SynchedProfileCallback},
       .ifRefused = HasNewIdentity(me) ? ifRefused : ""},
      HasCollectedFirstGuildReward);
}

// Takes the server's stars once. After that the flag keeps later answers out until
// ForgetMembership clears it. Without a told value the flag stays unset, and the next answer tries
// again.
void LeaguesDataController::SynchedProfileCallback(const Json& response) {
  Player& player = *App::Player();
  if (player.SynchedGoldenCurrency() || !response.Has("myself")) return;
  const std::optional<int> stars =
      PlayerHooks::Get().starsTold(response["myself"]["golden_currency"].Int(player.stars()));
  if (!stars) return;
  player.SetStars(*stars);
  player.SetSynchedGoldenCurrency(true);
}

void LeaguesDataController::GiveUpIdentity() {
  LeaguesTracker::SetLastNameChange(told_.nameChanged);
  LeaguesTracker::SetLastAvatarChange(told_.avatarChanged);
  JoinIdentity(told_);
  MyProfile()->Name = told_.Name;
  MyProfile()->AvatarId = told_.AvatarId;
}

void LeaguesDataController::OnFacebookPluginUpdate(Notification& notification) {
  constexpr int kUserInfo = 1;
  const Json& data = notification.data;
  Profile& me = *MyProfile();
  // The forced update below sets UseFacebook, so further notifications end here.
  if (!LoggedIn() || me.UseFacebook) return;
  if (!data["success"].Bool() || data["request"].Int() != kUserInfo) return;
  me.Name = App::Player()->properties->profile_name;
  UpdateMyProfileInfo(true);
}

void LeaguesDataController::ForgetMembership() {
  SetIsMaster(false);
  SetIsOfficer(false);
  FirstGuild = false;
  HasCollectedFirstGuildReward = true;
  SetPref_GuildId(-1);
  // Without an id SendProfile stays silent, and the slow refresh in LeaguesManager asks for the
  // first data again.
  MyId = -1;
  App::Player()->SetSynchedGoldenCurrency(false);
  SeasonRewardAmount = seasonOnOffer_ = 0;
  needToShowSeasonResultsThisSession = false;
}

void LeaguesDataController::SyncGoldenCurrency() {
  MyProfile()->goldenCurrency = App::Player()->stars();
}

}  // namespace KVQ::Social::Leagues

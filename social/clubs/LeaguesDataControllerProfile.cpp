// Keeps the player's club profile in step with the player.

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "social/clubs/LeaguesManager.h"
#include "social/identity/SocialManager.h"
#include "ui/menus/settings/SettingsHooks.h"

namespace KVQ::Social::Leagues {

// Golden currency was spent and the server does not know. Until it does, its larger count must not
// win, or the purchase would be free.
static constexpr std::string_view kUntoldSpending = "leagues_untold_spending";

static bool LoggedIn() {
  return SettingsHooks::Get().loggedIn();
}

static void FillFromPlayer(Profile& profile) {
  const PlayerProperties& player = *App::Player()->properties;
  profile.FacebookId = player.offline_fb_id;
  profile.Level = MetaGame().PlayerLevel();
  profile.UseFacebook = LoggedIn();
  profile.SetWordIQ(player.PlayerIQ);
}

bool LeaguesDataController::ProfileNeedsUpdate() const {
  const Profile& me = *MyProfile();
  const Player& player = *App::Player();
  return me.Name == Profile::kNoName || me.FacebookId != player.properties->offline_fb_id ||
         me.UseFacebook != LoggedIn() || me.AvatarId == -1 ||
         me.Level != MetaGame().PlayerLevel() || me.goldenCurrency != player.stars() ||
         Prefs::HasKey(kUntoldSpending);
}

void LeaguesDataController::UpdateMyProfileInfo(bool force) {
  if (!force && !ProfileNeedsUpdate()) return;
  UpdateMyProfileBeforeSync();
  SendProfile();
}

void LeaguesDataController::UpdateMyProfileBeforeSync() {
  Profile& me = *MyProfile();
  if (me.Name == Profile::kNoName) {
    me.AvatarId = SocialManager::AvatarID();  // first: a profile with a name is asked itself
    me.Name = SocialManager::ProfileName();
  }
  FillFromPlayer(me);
  SyncGoldenCurrency();
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnStarsUpdated");
}

void LeaguesDataController::UpdateLocalProfile() {
  FillFromPlayer(*MyProfile());
  MyProfile()->goldenCurrency = App::Player()->stars();
  SendProfile();
}

void LeaguesDataController::SendProfile() {
  if (MyId == -1) return;  // the first answer sets off an update of its own
  const auto accepted = [this, spendings = spendings_](const Json& answer) {
    if (spendings == spendings_ && Prefs::HasKey(kUntoldSpending)) {
      Prefs::DeleteKey(kUntoldSpending);
      staleUpTo_ = LeaguesServerController::lastSent;
    }
    SynchedProfileCallback(answer);
  };
  LeaguesManager::API()->UpdateUserInfo(*MyProfile(), {{this, accepted}, Reply::Unheeded},
                                        HasCollectedFirstGuildReward);
}

void LeaguesDataController::SynchedProfileCallback(const Json& response) {
  Player& player = *App::Player();
  player.properties->profile_name = MyProfile()->Name;
  player.properties->profile_avatar_id = MyProfile()->AvatarId;
  player.properties->Save(true);

  if (player.SynchedGoldenCurrency() || !response.Has("myself")) return;
  const std::optional<int> stars =
      PlayerHooks::Get().starsTold(response["myself"]["golden_currency"].Int(player.stars()));
  if (!stars) return;
  if (!Prefs::HasKey(kUntoldSpending)) player.SetStars(*stars);
  player.SetSynchedGoldenCurrency(true);
}

void LeaguesDataController::OnFacebookPluginUpdate(Notification& notification) {
  constexpr int kUserInfo = 1;
  const Json& data = notification.data;
  Profile& me = *MyProfile();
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
  MyId = -1;
  App::Player()->SetSynchedGoldenCurrency(false);
  knownStars_ = App::Player()->stars();
  Prefs::DeleteKey(kUntoldSpending);
  SeasonRewardAmount = seasonOnOffer_ = 0;
  needToShowSeasonResultsThisSession = false;
}

// ---- golden currency ----

void LeaguesDataController::SyncGoldenCurrency() {
  Player& player = *App::Player();
  Profile& me = *MyProfile();
  if (player.stars() < knownStars_) OnStarsChanged(player.stars());  // by the server's own word
  if (player.stars() < me.goldenCurrency) player.SetStars(me.goldenCurrency);
  me.goldenCurrency = knownStars_ = player.stars();
}

void LeaguesDataController::OnStarsChanged(int stars) {
  if (stars < knownStars_) {
    ++spendings_;
    Prefs::SetInt(kUntoldSpending, 1);
  }
  MyProfile()->goldenCurrency = knownStars_ = stars;
}

bool LeaguesDataController::StarsAreNewerThanAnswer() const {
  return Prefs::HasKey(kUntoldSpending) ||
         (staleUpTo_ != 0 && LeaguesServerController::answering <= staleUpTo_);
}

}  // namespace KVQ::Social::Leagues

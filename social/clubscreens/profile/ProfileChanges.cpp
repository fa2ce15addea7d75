#include "social/clubscreens/profile/ProfileChanges.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "engine/data/Text.h"
#include "net/ServerHandler.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubs/LeaguesTracker.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/profile/Objectionable.h"
#include "social/identity/SocialManager.h"

namespace KVQ::Social::Leagues {

Profile& ProfileChanges::Mine() {
  Profile& profile = *Clubs()->MyProfile();
  if (profile.Name == Profile::kNoName) {
    profile.AvatarId = SocialManager::AvatarID();
    profile.Name = SocialManager::ProfileName();
  }
  return profile;
}

bool ProfileChanges::Rename(std::string_view name, bool filter) {
  const std::string accepted = Trim(filter ? Objectionable::Without(name) : std::string(name));
  if (accepted.empty() || accepted == Mine().Name) return false;
  Mine().Name = accepted;
  ++App::Player()->properties->LifetimeProfileNameChanges;
  LeaguesTracker::SetLastNameChange(ServerHandler::ServerTime());
  return true;
}

bool ProfileChanges::ChoosePicture(int avatarId) {
  if (avatarId == Mine().AvatarId) return false;
  Mine().AvatarId = avatarId;
  ++App::Player()->properties->LifetimeProfileAvatarChanges;
  LeaguesTracker::SetLastAvatarChange(ServerHandler::ServerTime());
  return true;
}

void ProfileChanges::Send() {
  PlayerProperties& properties = *App::Player()->properties;
  if (Clubs()->MyId == -1) {
    // There is no membership to change yet; it begins with the stored identity.
    properties.profile_name = Mine().Name;
    properties.profile_avatar_id = Mine().AvatarId;
    LeaguesManager::NOTIFY_API()->Notify(LeaguesNotifyType::OnMyProfileUpdate);
  } else {
    Clubs()->UpdateMyProfileInfo(true);
  }
  properties.Save(true);
}

}  // namespace KVQ::Social::Leagues

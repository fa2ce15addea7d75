/*
 * Applies a new name or picture to the club profile and to the stored player properties together,
 * so that both agree. Rename and ChoosePicture work on this device and return whether something
 * changed; the caller then calls Send, once for as many changes as it likes.
 */
#include "social/clubscreens/profile/ProfileChanges.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "engine/data/Text.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/profile/Objectionable.h"
#include "social/identity/SocialManager.h"

namespace KVQ::Social::Leagues {

Profile& ProfileChanges::Mine() {
  Profile& profile = *Clubs()->MyProfile();
  // The placeholder name marks a profile that is still unfilled, so name and picture are filled in
  // together.
  if (profile.Name == Profile::kNoName) {
    profile.AvatarId = SocialManager::AvatarID();
    profile.Name = SocialManager::ProfileName();
  }
  return profile;
}

bool ProfileChanges::Rename(std::string_view name, bool filter) {
  // Trimmed after the filter, as a removed word can leave a space behind: with "bad" listed, "bad
  // Tom" becomes " Tom" and then "Tom".
  const std::string accepted = Trim(filter ? Objectionable::Without(name) : std::string(name));
  if (accepted.empty() || accepted == Mine().Name) return false;
  PlayerProperties& properties = *App::Player()->properties;
  Mine().Name = accepted;
  ++properties.LifetimeProfileNameChanges;
  properties.TakeName(accepted);
  return true;
}

bool ProfileChanges::ChoosePicture(int avatarId) {
  // Checked before the counter, so that choosing the same picture again is not counted.
  if (avatarId == Mine().AvatarId) return false;
  PlayerProperties& properties = *App::Player()->properties;
  Mine().AvatarId = avatarId;
  ++properties.LifetimeProfileAvatarChanges;
  properties.TakeAvatar(avatarId);
  return true;
}

void ProfileChanges::Send() {
  Clubs()->UpdateMyProfileInfo(true);
  // Without a membership there is nothing to change yet; it begins with what is stored.
  if (Clubs()->MyId == -1)
    LeaguesManager::NOTIFY_API()->Notify(LeaguesNotifyType::OnMyProfileUpdate);
}

}  // namespace KVQ::Social::Leagues

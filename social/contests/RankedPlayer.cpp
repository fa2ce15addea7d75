/*
 * Reads one entry of a ranking and turns it into a profile that a row can show. The player's own
 * entry is replaced by his local profile, so the name and picture the server sent for it are not
 * used.
 */
#include "social/contests/RankedPlayer.h"

#include "social/clubs/LeaguesManager.h"
#include "social/identity/SocialManager.h"

using namespace KVQ::Social;

void RankedPlayer::Read(const Json& entry, std::string_view scoreKey) {
  name = entry["name"].Text(name);
  score = entry[scoreKey].Int(score);
  avatarId = entry["avatar_id"].Int(avatarId);
  facebookId = entry["fb_id"].Text();
  useFacebook = entry["use_fb_pic"].Bool();
  isMe = entry["is_me"].Bool();
}

ProfilePtr RankedPlayer::ToProfile() const {
  if (isMe) return MyProfile();
  const auto profile = std::make_shared<Profile>();
  profile->Name = name;
  profile->AvatarId = avatarId;
  profile->FacebookId = facebookId;
  profile->UseFacebook = useFacebook;
  return profile;
}

// A negative MyId counts as having no club profile. The substitute carries ServerId -1 and takes
// name and picture from SocialManager.
ProfilePtr RankedPlayer::MyProfile() {
  const auto* const clubs = Leagues::LeaguesManager::DAO();
  if (clubs && clubs->MyId >= 0) return clubs->MyProfile();
  const auto profile = std::make_shared<Profile>();
  profile->ServerId = -1;
  profile->Name = SocialManager::ProfileName();
  profile->AvatarId = SocialManager::AvatarID();
  return profile;
}

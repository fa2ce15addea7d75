/*
 * Puts a profile's picture into its slot. Both ways of setting it up end in the Setup that takes a
 * profile; a slot with alwaysMe also calls it by itself when enabled and whenever the player's
 * profile changes.
 */
#include "social/clubscreens/profile/AvatarSlotPanelry.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/profile/ProfileAvatarManager.h"
#include "social/identity/AvatarConfig.h"
#include "social/identity/SocialManager.h"

using namespace KVQ::Social;
using namespace KVQ::Social::Leagues;

DESCRIBE(AvatarSlotPanelry, Component) {
  REQUIRED(avatarImage);
  FIELDS(facebookImage, alwaysMe);
  FUNCTIONS(OnMyProfileUpdate);
}

void AvatarSlotPanelry::OnEnabled() {
  if (!alwaysMe) return;
  Observe(this, {LeaguesNotifyType::OnMyProfileUpdate});
  OnMyProfileUpdate();
}

void AvatarSlotPanelry::OnMyProfileUpdate() {
  if (!alwaysMe || !Clubs()) return;
  // A copy, so that the picture put in below does not end up in the real profile.
  Profile me = *Clubs()->MyProfile();
  me.AvatarId = SocialManager::AvatarID();  // the made-up one, while the profile is blank
  Setup(me);
}

void AvatarSlotPanelry::Setup(const Profile& profile) {
  SetShown(facebookImage, false);
  ProfileAvatarManager* const manager = ProfileAvatarManager::Instance();
  // Without a manager the general set of player pictures serves, and nothing is added to the slot
  // afterwards.
  const AvatarConfig& pictures =
      manager ? manager->ProfileAvatarConfig() : AvatarConfig::OfPlayers();
  avatarImage->SetSprite(pictures.GetAvatarSpriteByID(profile.AvatarId));
  if (manager) manager->AppendAvatarDisplay(*this, profile);
}

void AvatarSlotPanelry::Setup(int avatarId) {
  Profile somebody;
  somebody.AvatarId = avatarId;
  // This Setup is virtual, so a subclass that overrides it handles bare pictures as well.
  Setup(somebody);
}

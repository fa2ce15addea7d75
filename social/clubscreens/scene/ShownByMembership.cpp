/*
 * Keeps one of two objects active and the other hidden, by whether the player has a guild.
 */
#include "social/clubscreens/scene/ShownByMembership.h"

#include "engine/scene/Type.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"

namespace KVQ::Social::Leagues {

DESCRIBE(ShownByMembership, Component) {
  REQUIRED(member, other);
  Function("OnMyProfileUpdate", &ShownByMembership::Refresh);
}

void ShownByMembership::OnEnabled() {
  Observe(this, {LeaguesNotifyType::OnMyProfileUpdate});
  // The notice tells only of later changes, so the state at enabling has to be read here.
  Refresh();
}

void ShownByMembership::Refresh() {
  const bool inClub = Clubs()->MyGuild() != nullptr;
  member->SetActive(inClub);
  other->SetActive(!inClub);
}

}  // namespace KVQ::Social::Leagues

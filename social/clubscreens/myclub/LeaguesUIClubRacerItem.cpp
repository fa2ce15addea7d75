/*
 * Dresses one racer on the track with its club's picture and rank, and turns it to stand above or
 * below the road.
 */
#include "social/clubscreens/myclub/LeaguesUIClubRacerItem.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/identity/AvatarConfig.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUIClubRacerItem, Component) {
  REQUIRED(guildImage, youGroup, rankDisplay, side);
  FIELDS(upright);
}

void LeaguesUIClubRacerItem::SetupUI(int avatarId, bool yours, int rank, int) {
  guildImage->SetSprite(LeaguesUIManager::guildAvatarHandler().GetAvatarSpriteByID(avatarId));
  youGroup->SetActive(yours);
  rankDisplay->SetText(ToText(rank));
  // The own club is drawn over the racers it overlaps, and a little larger.
  yours ? object()->MoveToFront() : object()->MoveToBack();
  side->SetScale(yours ? 1.1f : 1);
}

void LeaguesUIClubRacerItem::Stand(bool above) {
  const float turn = above ? 0 : 180;
  side->SetRotation(turn);
  // These hang below the side, so a second half turn cancels the first and they stay readable.
  for (SceneObject* part : upright) part->SetRotation(turn);
}

}  // namespace KVQ::Social::Leagues

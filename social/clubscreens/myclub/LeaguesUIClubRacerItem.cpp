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
  constexpr float kYours = 1.2f;  // times as large as the others
  guildImage->SetSprite(LeaguesUIManager::guildAvatarHandler().GetAvatarSpriteByID(avatarId));
  youGroup->SetActive(yours);
  rankDisplay->SetText(ToText(rank));
  yours ? object()->MoveToFront() : object()->MoveToBack();

  const float turn = yours || rank % 2 == 0 ? 0 : 180;
  side->SetRotation(turn);
  side->SetScale(yours ? kYours : 1);
  for (SceneObject* part : upright) part->SetRotation(turn);
}

}  // namespace KVQ::Social::Leagues

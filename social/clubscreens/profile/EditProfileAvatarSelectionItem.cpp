/*
 * One cell of the picture grid. It changes nothing on a click but hands itself to
 * OnAvatarSelection; its owner decides and then calls Refresh on the cells to move the mark.
 */
#include "social/clubscreens/profile/EditProfileAvatarSelectionItem.h"

#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/profile/ProfileChanges.h"
#include "social/identity/AvatarConfig.h"

using namespace KVQ::Social::Leagues;

DESCRIBE(EditProfileAvatarSelectionItem, Component) {
  REQUIRED(button, avatarImage, selectedAvatarIdentifier);
}

void EditProfileAvatarSelectionItem::Setup(int avatarId) {
  object()->SetName(Concat("Avatar_", avatarId));
  thisAvatarId = avatarId;
  // The callback is looked up at the click, so the owner can still set it after Setup.
  button->clicked.Add(this, [this] { OnAvatarSelection(*this); });
  avatarImage->SetSprite(LeaguesManager::memberAvatarHandler().GetAvatarSpriteByID(avatarId));
}

void EditProfileAvatarSelectionItem::Refresh() {
  selectedAvatarIdentifier->SetActive(thisAvatarId == ProfileChanges::Mine().AvatarId);
}

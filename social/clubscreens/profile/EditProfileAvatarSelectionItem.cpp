#include "social/clubscreens/profile/EditProfileAvatarSelectionItem.h"

#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/profile/ProfileChanges.h"
#include "social/identity/AvatarConfig.h"

using namespace KVQ::Social::Leagues;
using This = EditProfileAvatarSelectionItem;

static const auto described =
    Describe<This, Component>("EditProfileAvatarSelectionItem")
        .Required("button", &This::button)
        .Required("avatarImage", &This::avatarImage)
        .Required("selectedAvatarIdentifier", &This::selectedAvatarIdentifier);

void This::Setup(int avatarId) {
  object()->SetName(Concat("Avatar_", avatarId));
  thisAvatarId = avatarId;
  button->clicked.Add(this, [this] { OnAvatarSelection(*this); });
  avatarImage->SetSprite(LeaguesManager::memberAvatarHandler().GetAvatarSpriteByID(avatarId));
}

void This::Refresh() {
  selectedAvatarIdentifier->SetActive(thisAvatarId == ProfileChanges::Mine().AvatarId);
}

/*
 * Fills a grid with a button for each crest and copies the tapped picture's sprite into the target
 * image. A form, if there is one, is told afterwards, because it works out the crest's id from
 * that image and would otherwise find the old one.
 */
#include "social/clubscreens/form/LeaguesUIGuildAvatarSelect.h"

#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "social/clubscreens/form/LeaguesUICreateGuildView.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/identity/AvatarConfig.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUIGuildAvatarSelect, Component) {
  REQUIRED(avatarButtonMoldkit, gridTransform, imageSprite);
  FIELDS(editGuildView);
}

Image* LeaguesUIGuildAvatarSelect::ImageSpriteToSet() const {
  return imageSprite;
}

void LeaguesUIGuildAvatarSelect::OnStart() {
  const AvatarConfig& crests = LeaguesUIManager::guildAvatarHandler();
  for (int id = 0; id < crests.AvatarSpritesCount(); ++id) {
    SceneObject* const cell = SceneObject::Copy(avatarButtonMoldkit, gridTransform);
    cell->SetName(Concat("Avatar_", id));
    auto* const button = cell->Get<Button>();
    auto* const picture = button->target->Get<Image>();
    picture->SetSprite(crests.GetAvatarSpriteByID(id));
    // Each handler keeps the picture of its own cell, so no id has to be passed on.
    button->clicked.Add(this, [this, picture] {
      SetSprite(*picture);
      // The grid is only hidden, and its cells stay for the next opening.
      object()->SetActive(false);
    });
  }
}

void LeaguesUIGuildAvatarSelect::SetSprite(const Image& selected) {
  ImageSpriteToSet()->SetSprite(selected.sprite());
  if (editGuildView) editGuildView->OnClubImageChanged();
}

}  // namespace KVQ::Social::Leagues

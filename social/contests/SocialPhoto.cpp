/*
 * Asks for the player's photo and shows it once a usable one has come. Until then the object stays
 * inactive, which leaves the avatar in view.
 */
#include "social/contests/SocialPhoto.h"

#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/TextureImage.h"
#include "social/contests/RankedPlayer.h"
#include "social/network/FacebookAvatarHelper.h"

DESCRIBE(SocialPhoto, Component) {}

void SocialPhoto::ShowMine() {
  constexpr int kLeastWidth = 256;  // smaller ones are the network's placeholders
  const KVQ::Social::ProfilePtr me = RankedPlayer::MyProfile();
  const std::string id = me->UseFacebook ? me->FacebookId : "";
  // asked_ starts out empty, so a player without a photo returns here. An id that changes, even to
  // none, first hides the old picture.
  if (std::exchange(asked_, id) == id) return;
  object()->SetActive(false);
  if (id.empty()) return;
  FacebookAvatarHelper::RequestProfilePic(
      id,
      {this,
       [this, id](const std::string& name, const TextureRef& photo) {
         // The answer may come after another id was asked for, and is then dropped.
         if (id != asked_ || !photo || photo->width() < kLeastWidth ||
             Replace(name, "fbavatar_", "").empty())
           return;
         Get<TextureImage>()->SetPicture(photo);
         object()->SetActive(true);
       }},
      {});
}

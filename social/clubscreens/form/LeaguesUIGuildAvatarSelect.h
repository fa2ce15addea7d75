#pragma once
// All crests in a grid. A tap chooses one and closes it.

#include "engine/scene/Component.h"

namespace KVQ::Social::Leagues {

class LeaguesUICreateGuildView;

class LeaguesUIGuildAvatarSelect : public Component {
 public:
  SceneObject* avatarButtonMoldkit = nullptr;  // the target of its button is the picture
  Ref<SceneObject> gridTransform;
  Ref<Image> imageSprite;                       // gets the crest
  Ref<LeaguesUICreateGuildView> editGuildView;  // optional

  Image* ImageSpriteToSet() const;
  void SetSprite(const Image& selected);

  void OnStart() override;
};

}  // namespace KVQ::Social::Leagues

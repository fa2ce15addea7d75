#pragma once
// One picture in the grid of the profile editor.

#include "engine/scene/Component.h"

class EditProfileAvatarSelectionItem : public Component {
 public:
  Ref<Button> button;
  Ref<Image> avatarImage;
  Ref<SceneObject> selectedAvatarIdentifier;
  Callback<void(EditProfileAvatarSelectionItem&)> OnAvatarSelection;

  int AvatarId() const { return thisAvatarId; }
  void Setup(int avatarId);
  void Refresh();  // marks it when it is the player's

 private:
  int thisAvatarId = -1;
};

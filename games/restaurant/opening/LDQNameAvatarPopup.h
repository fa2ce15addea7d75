#pragma once
// The form in which a newcomer chooses the name and the face that rivals see. It stands in the
// tutorial's third message, and saving ends that step.

#include "engine/scene/Component.h"

namespace Larderlux {

class LDQNameAvatarPopup : public Component {
 public:
  Ref<Image> checfIcon;
  Ref<Button> leftArrowBtn, rightArrowBtn;
  Ref<TextField> nameInput;
  Ref<Button> closeBtn, saveBtn;  // both save

  void UpdateAvatarSprite();
  void SavePlayerInfo();

  void OnCreated() override;
  void OnStart() override;

 private:
  void Turn(int by);
  void SetNameOpacity(float alpha);

  int avatarSpriteIndes = 0;
};

}  // namespace Larderlux

#pragma once
// A player's picture, in every row and popup that shows one. Its template is
// "social/clubscreens/profile/avatar".

#include "engine/scene/Component.h"
#include "social/clubs/Profile.h"

class AvatarSlotPanelry : public Component {
 public:
  Ref<Image> avatarImage;
  Ref<SceneObject> facebookImage;  // always hidden
  bool alwaysMe = false;           // it follows this player's profile by itself

  virtual void Setup(const KVQ::Social::Profile& profile);
  void Setup(int avatarId);  // of somebody of whom no more is known

  void OnMyProfileUpdate();
  void OnEnabled() override;
};

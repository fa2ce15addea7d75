#pragma once
// Opens the profile editor. It is there once others can see the player's name: in clubs, or
// wherever a feature says so. Its template is "social/clubscreens/profile/editButton".

#include "app/Steps.h"
#include "engine/scene/Component.h"

class EditProfileButton : public Component {
 public:
  // A feature that shows the player to others sets the flag.
  static inline Lasting<Steps<bool&>> Unlockers;

  Ref<Button> button;

  void OnCreated() override;
};

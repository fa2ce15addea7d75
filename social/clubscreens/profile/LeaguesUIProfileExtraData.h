#pragma once
// A member's rank and points in the club, or that the member is inactive: in the profile editor
// and on the member controls.

#include "engine/scene/Component.h"
#include "social/clubs/Profile.h"

namespace KVQ::Social::Leagues {

class LeaguesUIProfileExtraData : public Component {
 public:
  Ref<Label> rankText, pointsText, inactiveText, ordinalText;
  Ref<SceneObject> extraDataCategory;  // all of it
  Ref<SceneObject> activePlayerBox, inactivePlayerBox;

  static std::string InactiveText(const Profile& profile);  // who leads, still does
  void Setup(const Profile& profile);
};

}  // namespace KVQ::Social::Leagues

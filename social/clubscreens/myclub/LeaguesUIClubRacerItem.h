#pragma once
// One club on the race track. Neighbours run on different sides of the road.

#include "engine/scene/Component.h"

#include <vector>

namespace KVQ::Social::Leagues {

class LeaguesUIClubRacerItem : public Component {
 public:
  Ref<Image> guildImage;
  Ref<SceneObject> youGroup;
  Ref<Label> rankDisplay;
  Ref<SceneObject> side;                  // turned over for the lower side
  std::vector<Ref<SceneObject>> upright;  // below it, and turned back

  void SetupUI(int avatarId, bool yours, int rank, int displayTier);
  void Stand(bool above);  // the road, or below it
};

}  // namespace KVQ::Social::Leagues

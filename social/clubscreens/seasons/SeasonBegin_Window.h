#pragma once
// Shows the club going from its last tier to that of the new season.

#include "engine/scene/Component.h"

namespace KVQ::Social::Leagues {

class LeaguesUIGuildTierDisplay;

class SeasonBegin_Window : public Component {
 public:
  Ref<LeaguesUIGuildTierDisplay> tierDisplay;
  Ref<SceneObject> promotionGroup, demotionGroup;

  void Show();
  void NextPhase();
  void ShowNewRank();

  void OnEnabled() override { Show(); }
  void OnDisabled() override;

 private:
  bool wasPromoted = false, wasDemoted = false;
};

}  // namespace KVQ::Social::Leagues

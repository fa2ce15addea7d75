#pragma once
// The level of the player's club, its way to the next one, and its seats.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"
#include "social/clubs/Guild.h"

namespace KVQ::Social::Leagues {

class LeaguesUI_MyClubLevelDetails : public Component {
 public:
  // What the members have given since the club reached its level, and that from 0 to 1.
  static Decimal GivenThisLevel(const Guild& club);
  static float Progress(const Guild& club);
  static bool AtLastLevel(const Guild& club) { return &club.Level() == &club.NextLevel(); }

  Ref<Label> clubLevelText;
  Ref<Slider> clubLevelSlider;
  Ref<Label> clubMemberCountText;  // optional
  Ref<Button> contributeButton;

  void Refresh();
  void DoRefresh();
  void OnContributeButtonPressed();

  void OnCreated() override;
  void OnEnabled() override { DoRefresh(); }
};

}  // namespace KVQ::Social::Leagues

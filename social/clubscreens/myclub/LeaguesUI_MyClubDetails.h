#pragma once
// The season of the player's club: points, multiplier and ranks, and the track on which the clubs
// of its tier race between the zones of demotion and promotion.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

#include <vector>

namespace KVQ::Social::Leagues {

class LeaguesUIClubRacerItem;
class LeaguesUIGuildTierDisplay;

class LeaguesUI_MyClubDetails : public Component {
 public:
  static constexpr int MAX_CLUBS = 15;

  Ref<Label> leaguePointsText, leaguePointsBonusText, leaguePointsTotalText,
      leaguePointsMultiplierText;
  Ref<Label> myRankText, clubRankText, mySeasonPoints;
  Ref<LeaguesUIGuildTierDisplay> tierDisplay;  // optional
  Ref<Button> increaseMultiplierButton;
  SceneObject* clubRacer = nullptr;
  Ref<SceneObject> raceTrack;           // parent of the racers
  Ref<SceneObject> trackGround;         // as wide as that, and behind it
  Ref<SceneObject> redZone, greenZone;  // on the ground
  Ref<SceneObject> seasonRolloverInfo;
  float greenZoneFudge = 5, redZoneFudge = -5;

  static bool RacersOverlapping(float xPosA, float xPosB);
  static float CalculateRaceTrackBounds(
      const Decimal& points);  // 0: the last club's, 1: the first's
  Vec2 GetPosInTrack(const Decimal& points) const;

  void UpdateUI();
  void CheckRaceTrackUpdate();
  void OnIncreaseMultiplierButtonClicked();

  void Refresh();
  void OnCreated() override;
  void OnEnabled() override { Refresh(); }

 private:
  std::vector<float> PlacesInTrack() const;
  void ShowZones(int tier);
  Routine UpdateRaceTrack();
  void PlaceRacers();

  std::vector<Ref<LeaguesUIClubRacerItem>> clubRacerList;
};

}  // namespace KVQ::Social::Leagues

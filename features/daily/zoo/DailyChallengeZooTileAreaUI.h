#pragma once
// The head of the calendar: the tile of this month and the next lifetime tile with the stars
// towards each, and a gallery of those that are owned.

#include "engine/scene/Component.h"

class WGDailyChallengeFunFact;
class WGDailyChallengeZooTile;

class DailyChallengeZooTileAreaUI : public Component {
 public:
  static constexpr int PREV = -1, NEXT = 1;

  Ref<Label> month, currentMonthStars, lifetimeStars;
  Ref<WGDailyChallengeZooTile> monthTile, lifetimeTile;
  Ref<SceneObject> tilesGallery, zooTilesParent, arrowsGroup;
  Ref<SceneObject> emptyGallery;  // in its place until the first tile
  Ref<Button> leftArrowBtn, rightArrowBtn;
  Ref<WGDailyChallengeFunFact> funFact;

  void SetupZooTiles();
  void UpdateZooTiles(int cmd);  // moves the gallery by so many tiles
  void HideFunFactPopup();

  void OnCreated() override;
  void OnEnabled() override { SetupZooTiles(); }
  void OnDisabled() override { HideFunFactPopup(); }

 private:
  int currentStartNavigationIndex = 0;
};

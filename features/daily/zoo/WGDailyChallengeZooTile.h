#pragma once
// One zoo tile on the screen: its animal, locked or with its name. A tap on one that is owned tells
// its fun fact.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class WGDailyChallengeFunFact;
struct ZooTile;

class WGDailyChallengeZooTile : public Component {
 public:
  Ref<Image> animal;
  Ref<Label> animalName, comingSoonText;
  Ref<SceneObject> lockOverlay, lockIcon;
  Ref<Button> tileBtn;
  Ref<WGDailyChallengeFunFact> funFact;
  SpriteRef tileBackground;  // of an empty place
  // Only where a tile is a goal.
  Ref<SceneObject> requiredStarsGroup, barFill;
  Ref<Label> requiredStars;

  // Without a tile, one is still to come. It is unlocked when `stars` reach `goal`.
  void Setup(const ZooTile* shown, int lockCompValue, int goal);

  void OnCreated() override;

 private:
  void OnTileClicked();

  const ZooTile* tile = nullptr;
};

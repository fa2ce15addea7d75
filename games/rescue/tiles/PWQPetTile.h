#pragma once
// The pet on top of a column, and its three ways off the board. Each of those first takes the pet
// out of the column's record; the board waits for them and then removes the tile.

#include "games/rescue/levels/ColData.h"
#include "games/rescue/tiles/PWQGameTile.h"

namespace Pawlexa {

class Snugpaw;

class PWQPetTile : public PWQGameTile {
 public:
  static constexpr SnugpawType UNDEFINED_PET_TYPE = ColData::kNoPet;

  Ref<Label> myText;  // the number, in its holder; optional
  Ref<SceneObject> petTransform;
  Ref<Particles> particle;

  Ref<Snugpaw> myPet;
  int myMoveTime = 0;  // only shown: it never counts down

  SnugpawType petType() const;
  // A negative counter is the shelter's for the pet's rarity.
  void DisplayPet(const Snugpaw* thisPet, int moveCounter);
  void Reset();
  void SavePet() {}  // Nothing calls this yet.

  // Its exits, for a tile that has been moved into the board's animation layer.
  Routine AnimateCapture(Vec2 targetFlyToPos);  // a place on the screen
  Routine FlyAway();
  Routine RunAway();  // Nothing calls this yet.

  bool IsLetter() const override { return false; }
  void SetDimension(float width, float height) override;

 private:
  void Leave();
  Routine DropToGround();

  float runningSpeed = 900, fallingSpeed = 1400;
};

}  // namespace Pawlexa

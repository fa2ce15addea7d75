/*
 * Shows a pet on its tile, writes it into the column's record and plays its ways off the board.
 * DisplayPet has to come first, since it makes the copy that all the rest animates, and it needs
 * the column that Init sets. Each exit starts with Leave, which clears the record before the first
 * wait, so the column no longer counts the pet while it is still seen moving.
 */
#include "games/rescue/tiles/PWQPetTile.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/shelter/PWQShelterController.h"

#include <cmath>

namespace Pawlexa {

DESCRIBE(PWQPetTile, PWQGameTile) {
  REQUIRED(petTransform, particle);
  FIELDS(myText);
}

static Vec2 Exit() {
  // Its y is the ground the pets land on, its x the point they run to.
  return PWQGameUIController::Instance()->petEscapeTransform->position();
}

SnugpawType PWQPetTile::petType() const {
  return myPet->getType();
}

void PWQPetTile::DisplayPet(const Snugpaw* thisPet, int moveCounter) {
  myPet = thisPet->CopyInto(petTransform, petTransform->width());
  // Zero is a real count and is kept; only a negative one asks the shelter.
  myMoveTime = moveCounter >= 0
                   ? moveCounter
                   : PWQShelterController::Instance()->GetMovesBeforeEscape(myPet->getRarity());
  runningSpeed = myPet->GetRunSpeed();
  fallingSpeed = myPet->GetFallSpeed();

  ColData& data = *Column()->myData;
  data.SetPet(true);
  data.petType = petType();
  data.petTimerCount = myMoveTime;
  // The record is already written here, so a tile without a label still saves its pet.
  if (!myText) return;
  myText->SetText(ToText(myMoveTime));
  myText->object()->parent()->MoveToFront();
}

void PWQPetTile::SetDimension(float width, float height) {
  PWQGameTile::SetDimension(width, height);
  // The pet is scaled, not resized: a tile that goes from 120 to 90 wide gives 0.75. The base call
  // above has to come first, as it stores the default size.
  petTransform->SetScale({width / defaultTileSize->x, height / defaultTileSize->y});
}

void PWQPetTile::Reset() {
  StopAllRoutines();
  // A fall still running would fight the exit over the tile's position.
  Tween::KillAll(object(), "fall");
  myPet->SetLooping(true);
  ColData& data = *Column()->myData;
  data.SetPet(false);
  data.petType = UNDEFINED_PET_TYPE;
  data.petTimerCount = 0;
}

void PWQPetTile::Leave() {
  Reset();
  if (myText) myText->object()->parent()->SetActive(false);
}

Routine PWQPetTile::DropToGround() {
  // From 700 units above the ground at a speed of 1400 the drop takes 0.5 s.
  const float seconds = std::abs(object()->position().y - Exit().y) / fallingSpeed;
  myPet->AnimateFall();
  co_await Tween::MoveY(object(), Exit().y, seconds).SetEase(Ease::kInSine);
  myPet->AnimateSquash();
  // Leaves the landing its time before the next move begins.
  co_await Seconds(myPet->LandingDelay());
}

Routine PWQPetTile::AnimateCapture(Vec2 targetFlyToPos) {
  Leave();
  co_await DropToGround();
  particle->object()->SetActive(true);
  particle->Play();
  Tween::Scale(petTransform, 0, 0.35f).SetEase(Ease::kInCubic);  // it is seen on its way there
  // Only the flight is awaited; the shrinking takes the same 0.35 s and ends with it.
  co_await Tween::MoveWorld(object(), targetFlyToPos, 0.35f);
  particle->Stop();
  object()->SetScale(0);
}

Routine PWQPetTile::FlyAway() {
  Leave();
  const float sky = Exit().y + 1600;
  // Half the falling speed: at 1400, a pet on the ground needs 1600 / 700, about 2.3 s, and fades
  // over the last 0.34 s.
  const float seconds = std::abs(object()->position().y - sky) / (fallingSpeed * 0.5f);
  myPet->AnimateFall();
  // On a tall screen it is still in sight up there.
  Tween::Alpha(object(), 0, seconds * 0.15f).SetDelay(seconds * 0.85f);
  co_await Tween::MoveY(object(), sky, seconds).SetEase(Ease::kInQuad);
  co_await NextFrame();
}

Routine PWQPetTile::RunAway() {
  Leave();
  co_await DropToGround();
  myPet->AnimateRun();
  if (myPet->disappear) myPet->SetLooping(false);
  const float seconds = std::abs(Exit().x - object()->position().x) / runningSpeed;
  co_await Tween::MoveX(object(), Exit().x, seconds).SetEase(Ease::kLinear);
  co_await NextFrame();
}

}  // namespace Pawlexa

/*
 * Shows one entry of the level's tile list and writes back to it when its timed object ends. Setup
 * binds the tile to its data; taps go straight to the board, which decides and calls back for
 * marks, shakes and removal. A timed object starts in InitTimeTiles, runs down through UpdateTimer
 * and ends in EndTimedObject, whether it was collected, disabled or ran out. InitTimeTiles must
 * come before UpdateTimer, because without a specialTileTime the object would run out at once. A
 * type of None means that nothing is left to run or collect.
 */
#include "games/pairs/board/PSQGridTile.h"

#include "app/NotificationCenter.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/graphics/Image.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "games/pairs/play/PSQPointsCollectAnimation.h"
#include "games/pairs/play/PSQUIController.h"
#include "ui/audio/Play.h"

namespace KVQ::Pairsnap {

using enum PSQTileData::Type;

DESCRIBE(PSQGridTile, Component) {
  REQUIRED(face, outline, hintMark, image, timerImage, specialIcon, hintAnimation);
  FIELDS(bombSprite, chestSprite, collectionSprite, copySprite);
  FUNCTIONS(OnClick);
}

static SpriteRef PictureOf(const PSQTileData& tile) {
  return PSQDataController::Instance()->GetSprite(tile.ImageSetIndex, tile.SpriteIndex);
}

void PSQGridTile::Setup(PSQTileData& data) {
  tileData = &data;
  image->SetSprite(PictureOf(data));
}

// One that is just leaving keeps the picture with which it was matched.
void PSQGridTile::UpdateImageSet() {
  if (tileData->IsRemoved) return;
  image->SetSprite(PictureOf(*tileData));
  Tween::ScaleX(image->object(), 1, 0.35f).From(0.f).SetEase(Ease::kOutBack);
  if (tileData->type == Collection && !PSQBoardController::Instance()->OpenCollection())
    EndTimedObject();
}

// Compares the picture's index and not its set. A tile matches itself, so SelectTile has to sort
// that case out first.
bool PSQGridTile::IsAMatch(const PSQGridTile& tile) const {
  return tileData->SpriteIndex == tile.tileData->SpriteIndex;
}

void PSQGridTile::OnClick() {
  PSQBoardController::Instance()->SelectTile(this);
}

// ---- marks ----

void PSQGridTile::Reset() {
  outline->SetActive(false);
}

void PSQGridTile::ShakeAndReset() {
  Reset();
  // Brings a running shake to its end first; a new one would otherwise start from a shifted face
  // and leave it there.
  Tween::CompleteAll(face, "shake");
  Tween::Shake(face, 15, 0.4f, 20).SetName("shake");
}

void PSQGridTile::HighLightHint(bool isFtux) {
  isAHint = true;
  hintMark->SetActive(true);
  object()->MoveToFront();
  PlayHintAnimation();
  Every(3, "hint", {this, &PSQGridTile::PlayHintAnimation});

  const SceneObject* const hand = PSQBoardController::Instance()->ftuxIndicator;
  if (!isFtux || !hand) return;
  // Copied once and then kept: ResetHint just switches the hand off, and a later hint uses it
  // again.
  if (!ftuxIndicator) ftuxIndicator = SceneObject::Copy(hand, object());
  ftuxIndicator->SetActive(true);
}

void PSQGridTile::ResetHint() {
  // Cheap for a tile without a hint, as the board calls this on whole lists of tiles.
  if (!std::exchange(isAHint, false)) return;
  hintMark->SetActive(false);
  CancelTimer("hint");
  if (ftuxIndicator) ftuxIndicator->SetActive(false);
}

void PSQGridTile::PlayHintAnimation() {
  hintAnimation->Play("Hint");
}

// ---- coming and going ----

void PSQGridTile::OnTileRemoved() {
  // The order counts: the rewards are given by type, and EndTimedObject sets that to None. An
  // object whose time has run out is None already and gives nothing.
  ResetHint();
  if (tileData->type == Collection) CollectCollectionItem();
  if (tileData->type == ChestReward) CollectChestReward();
  EndTimedObject();
}

void PSQGridTile::CollectCollectionItem() {
  auto* const collections = PSQCollectionsManager::Instance();
  if (!collections) return;
  collections->CollectItem(tileData->ImageSetIndex, tileData->SpriteIndex);
  PSQGameplayController::Instance()->CollectItem(this);
}

void PSQGridTile::CollectChestReward() {
  auto* const game = PSQGameplayController::Instance();
  // The message comes with the first reward of the level, and just for players who have not been
  // taught about the chest.
  if (++game->CurrentLevel.collectedChestRewards == 1 && !PSQTreasureChestController::IsTaught())
    game->uiController->Tell(Localization::Localize(
        "psq_chest_found", "You found one more reward for your treasure chest!"));
  if (auto* const points = PSQPointsCollectAnimation::Instance()) points->ShowRewardCollected(this);
}

void PSQGridTile::Hide() {
  Tween::Scale(object(), 0.2f, 0.4f).SetEase(Ease::kInBack).OnComplete(this, [this] {
    object()->SetActive(false);
  });
}

void PSQGridTile::ShuffleAnimation() {
  // A removed tile may still be shrinking in Hide, and the second half of this sequence would make
  // it grow again.
  if (!IsActive() || tileData->IsRemoved) return;
  Tween::KillAll(this, "shuffle");
  Sequence(this)
      .Append(Tween::Scale(object(), 0.1f, 0.4f))
      .Append(Tween::Scale(object(), 1, 0.4f).SetEase(Ease::kOutBounce))
      .SetName("shuffle");
}

// ---- the timed object ----

SceneObject* PSQGridTile::timerParent() const {
  return timerImage->object()->parent();
}

// Sets icon, ring colour and full time by type. The time counts from the start of the level, so
// timeElapsed is what was played before, not zero, when a level is resumed.
void PSQGridTile::InitTimeTiles(int timeElapsed) {
  const auto show = [this](const SpriteRef& icon, int seconds, uint32_t ring) {
    specialIcon->SetSprite(icon);
    specialTileTime = seconds;
    timerImage->SetColor(Color::Hex(ring));
  };
  const PSQEcon& econ = PairsEcon();
  switch (tileData->type) {
    case None:
      return;
    case Bomb:
      show(bombSprite, econ.BombTime, 0xf0604d);
      break;
    case ChestReward:
      show(chestSprite, econ.ChestRewardTime, 0x16a08f);
      break;
    case Collection:
      show(collectionSprite, econ.CollectionItemTime, 0x8f7bf0);
      break;
  }
  timerParent()->SetActive(true);
  Tween::Scale(timerParent(), 1, 0.25f).From(0.f).SetEase(Ease::kOutBack);
  if (tileData->type == Bomb) BombIconAnimation();
  ShowTimeLeft(timeElapsed);
}

void PSQGridTile::BombIconAnimation() {
  Every(1.5f, "wobble", {this, [this] { Tween::ShakeRotation(specialIcon->object(), 45, 0.5f); }});
}

// It no longer fills the collection, but adds a coin to its prize.
bool PSQGridTile::IsACopy() const {
  const PSQCollection* const collection = PSQBoardController::Instance()->OpenCollection();
  return collection && collection->GetItems(tileData->SpriteIndex) > 0;
}

void PSQGridTile::ShowTimeLeft(int timeElapsed) {
  // Chosen anew at each update, because the same item may have been collected from another tile
  // meanwhile, which turns this one into a copy.
  if (tileData->type == Collection)
    specialIcon->SetSprite(IsACopy() ? copySprite : collectionSprite);
  timeRemaing = specialTileTime - timeElapsed;
  // With 60 seconds in full and 45 played, 15 remain and the ring is filled to 0.25. The bounds
  // keep the fill from going negative and the divisor from being zero.
  timerImage->SetFill(float(std::max(timeRemaing, 0)) / float(std::max(specialTileTime, 1)));
}

// An object of 60 seconds still stands at 59 and ends at 60. A bomb then reports its explosion,
// while a chest or collection item just vanishes. As the type becomes None, the next update
// returns early and nothing goes off twice.
void PSQGridTile::UpdateTimer(int timeElapsed) {
  if (tileData->type == None) return;
  ShowTimeLeft(timeElapsed);
  if (timeRemaing >= 1) return;
  if (tileData->type == Bomb) {
    NotificationCenter::DefaultCenter()->PostNotification(this,
                                                          PSQGameplayController::ON_BOMB_EXPLODES);
    PlaySound("bomb");
    if (auto* const points = PSQPointsCollectAnimation::Instance()) points->ShowExplosion(this);
  }
  EndTimedObject();
}

void PSQGridTile::DisableBomb() {
  if (tileData->type == Bomb) EndTimedObject();
}

// Writes to the level's data and not just to the tile, so the object stays gone once the board
// saves; saving is left to the caller.
void PSQGridTile::EndTimedObject() {
  tileData->type = None;
  CancelTimer("wobble");
  timerParent()->SetActive(false);
}

}  // namespace KVQ::Pairsnap

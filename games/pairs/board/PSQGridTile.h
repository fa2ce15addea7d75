#pragma once
// One tile of the picture-pair board: its picture, its marks, and the bomb, chest or collection
// item that may run down on it. The board moves and scales the whole of it; shakes and presses
// move only its face, so neither leaves the other in a wrong place.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "games/pairs/data/PSQLevel.h"

namespace KVQ::Pairsnap {

class PSQGridTile : public Component {
 public:
  Ref<SceneObject> face, outline, hintMark;
  Ref<Image> image;
  Ref<Image> timerImage;  // a ring; its parent is the whole timer
  Ref<Image> specialIcon;
  Ref<ClipPlayer> hintAnimation;
  SpriteRef bombSprite, chestSprite, collectionSprite, copySprite;

  PSQTileData* tileData = nullptr;  // in the level

  void Setup(PSQTileData& data);
  void UpdateImageSet();
  bool IsActive() const { return object()->active(); }
  GridPos Location() const { return tileData->location; }
  bool IsAMatch(const PSQGridTile& tile) const;
  void OnClick();

  // ---- marks ----
  void HighLight() { outline->SetActive(true); }
  void Reset();
  void ShakeAndReset();
  void HighLightHint(bool isFtux);
  void ResetHint();
  void PlayHintAnimation();
  bool IsAHint() const { return isAHint; }

  void OnTileRemoved();  // gives what it carries
  void Hide();
  void ShuffleAnimation();

  // ---- the timed object; it goes by the seconds played in the level ----
  void InitTimeTiles(int timeElapsed);
  void UpdateTimer(int timeElapsed);
  void DisableBomb();

 private:
  SceneObject* timerParent() const;
  bool IsACopy() const;
  void ShowTimeLeft(int timeElapsed);
  void EndTimedObject();
  void BombIconAnimation();
  void CollectChestReward();
  void CollectCollectionItem();

  Ref<SceneObject> ftuxIndicator;
  int timeRemaing = 0, specialTileTime = 0;  // seconds
  bool isAHint = false;
};

}  // namespace KVQ::Pairsnap

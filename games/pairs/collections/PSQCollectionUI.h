#pragma once
// The badge of one collection: name, progress and prize, in the level, the opened chest and the
// warning before a loss. A picture that is found flies to the progress, a second copy as a coin to
// the prize; each grows when it lands.

#include "common/coins/AnimatedCoin.h"
#include "features/gifts/GiftReward.h"
#include "games/pairs/collections/PSQCollection.h"

namespace KVQ::Pairsnap {

class PSQGridTile;

class PSQCollectionUI : public CollectAnimation {
 public:
  static constexpr int DEFAULT_ITEM_SIZE = 130;

  Ref<Button> uiButton;
  Ref<Label> collectionName, progressionText, coinPrizeText;
  Ref<Image> icon, progressFill;
  Ref<SceneObject> itemsParent;  // of what flies
  SceneObject* item = nullptr;   // its template, an AnimatedCoin
  float flyToDuration = 0.25f;   // seconds for a world unit
  bool ShowPopupOnClick = false;
  std::vector<GiftCollection> later;  // counted already, but still to be shown

  void LoadCollection(int index);
  void UpdateCurrentCollection();  // to that of the level
  // Both after the manager has counted it.
  void ShowCollectionItem(const PSQGridTile* tile);
  void ShowCollectionItem(int imageSet, int itemIndex);

  void OnSparkle() override {}
  void OnCoinDeposited() override { LoadCollection(collectionIndex); }
  void OnStart() override;

 private:
  void OnCollectionClick();
  void ItemAnimation(Vec2 from, Vec2 size, int spriteIndex);
  PSQCollection Shown() const;

  int collectionIndex = 0;
};

}  // namespace KVQ::Pairsnap

#pragma once
// The picture collections, one for each image set, and the background that the player has chosen
// among those they unlock. Boards and the treasure chest add to them. It lives through lobby and
// levels; every change is stored at once.

#include "app/KestrelSingleton.h"
#include "engine/draw/Sprite.h"
#include "features/gifts/GiftReward.h"
#include "games/pairs/collections/PSQCollection.h"

namespace KVQ::Pairsnap {

struct PSQImageSet;

class PSQCollectionsManager : public KestrelSingleton<PSQCollectionsManager> {
 public:
  static constexpr std::string_view COLLECTIONS_KEY = "psq_collections_key";
  static constexpr std::string_view DEFAUL_BG_NAME = "BLUE ZEN";
  static constexpr std::string_view BACKGROUND_CHANGED = "OnBackgroundChanged";
  static constexpr int DEFAULT_BG_INDEX = -1;
  static constexpr int COIN_REWARD_PER_ITEM = 1;

  std::vector<PSQCollection> collections;  // in the order of the image sets

  bool Unlocked() const;
  static int UnlockLevel();
  PSQCollection* GetCollection(int imageSetIndex);  // none for no such set
  int count() const { return int(collections.size()); }

  // The first, and two more for each that is full: the fewer there are, the sooner each comes
  // again, so the first is full within days and a lost one soon made good. All until they unlock.
  int SetsInPlay() const;
  std::string BroughtByTheLastFull() const;  // their names; none once all are in play

  // ---- finding pictures ----
  int ItemsPerLevel(int levelIndex) const;
  std::vector<int> GetRandomItems(int count, int setIndex) const;
  // The pictures of its collection: the same on every device and for ever, for only counts are
  // stored.
  static PSQCollection::Items GetRandomItems(const PSQImageSet& imageSet);
  GiftCollection GetRandomItem() const;  // for the chest; never of the last collection
  void CollectItem(int setIndex, int spriteIndex);

  // ---- completing and losing ----
  int GetCompletedCollectionIndex() const;  // the first that is not paid yet; else -1
  static bool ShowCompletedCollection();
  void CollectCollectionCompleted(int collectionIndex);
  int CompletedCollections() const;
  bool ShowLossProgress(int setIndex);  // there is something to lose
  void ResetProgress(int setIndex);

  // ---- backgrounds, by collection or DEFAULT_BG_INDEX ----
  int CurrentBckgIndex() const { return backgroundIndex; }
  void SetBackground(int collectionIndex);
  static SpriteRef GetBackground(int collectionIndex);
  static SpriteRef GetMaskedBackground(int collectionIndex);  // small, with round corners

  bool ShowFtux() const;
  void CompletedFtux();
  void HACK_CompleteCollection(int setIndex);

  void SaveToJson() const;
  void LoadFromJson();

 private:
  void InitKestrelSingleton() override;
  void InitCollections();

  int backgroundIndex = DEFAULT_BG_INDEX;
  bool ftuxShown = false;
};

// For whoever stands in the lobby or a level of the game.
inline PSQCollectionsManager& Collections() {
  return *PSQCollectionsManager::Instance();
}

}  // namespace KVQ::Pairsnap

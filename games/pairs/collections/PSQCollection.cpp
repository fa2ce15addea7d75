/*
 * Counts the copies found in one collection and derives from them its progress, its prize and what
 * is stored. The two arrays run side by side: the copies at a position belong to the picture at
 * the same position, so both must keep their order.
 */
#include "games/pairs/collections/PSQCollection.h"

#include "app/support/PrettyPrint.h"
#include "engine/data/Random.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"

#include <algorithm>

namespace KVQ::Pairsnap {

int PSQCollection::CollectedItems() const {
  // Counts different pictures, not copies: 3, 0 and 1 copies make two.
  return int(std::ranges::count_if(itemProgression, [](int copies) { return copies > 0; }));
}

int PSQCollection::CoinReward() const {
  int coins = PairsEcon().CollectionDefaultPrize;
  // The first copy of a picture pays nothing extra: 3, 1 and 0 copies add two rewards to the
  // default prize. The lower bound keeps a missing picture from reducing it.
  for (const int copies : itemProgression)
    coins += std::max(copies - 1, 0) * PSQCollectionsManager::COIN_REWARD_PER_ITEM;
  return coins;
}

int PSQCollection::GetItems(int spriteIndex) const {
  const auto found = std::ranges::find(itemIndexes, spriteIndex);
  return found == itemIndexes.end() ? -1 : itemProgression[found - itemIndexes.begin()];
}

int PSQCollection::GetRandomItemIndex() const {
  // Draws from the first fifteen places, so chance alone cannot complete a collection.
  return itemIndexes[Random().Below(CollectionSize - 1)];
}

std::string PSQCollection::ProgressText(int missing) const {
  // With five found, a missing of 1 gives "4/16", for a picture still on its way.
  return Format("{0}/{1}", CollectedItems() - missing, CollectionSize);
}

void PSQCollection::TakeBack(int spriteIndex) {
  const auto found = std::ranges::find(itemIndexes, spriteIndex);
  if (found == itemIndexes.end()) return;
  int& copies = itemProgression[found - itemIndexes.begin()];
  // Copies never go below zero, even if more are taken back than were counted.
  copies = std::max(copies - 1, 0);
}

Json PSQCollection::Serialize() const {
  Json progress;
  // Stored by position, without picture numbers, so the pictures must come in the same order when
  // this is read back.
  for (const int copies : itemProgression) progress.Add(copies);
  return Json().Set("progress", progress).Set("collected", collected);
}

void PSQCollection::Deserialize(const Json& stored) {
  for (size_t i = 0; i < CollectionSize; ++i)
    itemProgression[i] = std::max(stored["progress"][i].Int(), 0);
  collected = stored["collected"].Bool();
}

std::string PSQCollection::ToString() const {
  Json items;
  for (const int sprite : itemIndexes) items.Set(ToText(sprite), GetItems(sprite));
  return Format("imageSet: {0} name: {1} collected: {2} \nitems:{3}", imageSetIndex, name,
                collected, PrettyPrint::printJSON(items));
}

}  // namespace KVQ::Pairsnap

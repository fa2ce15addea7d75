/*
 * Holds the player's collections and decides which are in play, when they pay and which background
 * is shown. At start the sixteen pictures of each are worked out from its image set, and the
 * stored copies, prize flags and background are laid over them. Finding, losing, paying and
 * choosing all change this one state and then store it as a whole. The number of paid collections
 * decides how many sets are in play, so a prize must be collected before the sets it brings can be
 * named.
 */
#include "games/pairs/collections/PSQCollectionsManager.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "app/support/PrettyPrint.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/ui/Sprites.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/play/PSQGameplayController.h"

#include <algorithm>
#include <numeric>
#include <span>

namespace KVQ::Pairsnap {

static const GameManager<PSQCollectionsManager> collectionsManager(kPairsnap, "PairsCollections",
                                                                   2);  // after the data
static constexpr std::string_view kBackground = "backgroundIndex";
static const JoinedSetting joinedCollections(PSQCollectionsManager::COLLECTIONS_KEY);
static const Choice chosenBackground("lastBackgroundChange", PSQCollectionsManager::COLLECTIONS_KEY,
                                     {kBackground});

void PSQCollectionsManager::InitKestrelSingleton() {
  // The collections must exist before loading, which only fills in those that are there.
  InitCollections();
  LoadFromJson();
}

void PSQCollectionsManager::InitCollections() {
  collections.clear();
  for (const PSQImageSet& set : PSQDataController::Instance()->ImageSets())
    collections.push_back({set.Index, ToUpper(set.Name), GetRandomItems(set)});
}

PSQCollection::Items PSQCollectionsManager::GetRandomItems(const PSQImageSet& imageSet) {
  std::vector<int> pictures(imageSet.Sprites.size());
  std::iota(pictures.begin(), pictures.end(), 0);
  // Seeded with the number of the set, so the same set gives the same pictures at each start.
  // Progress is stored by position only and would otherwise pass to other pictures.
  StableRandom(imageSet.Index).Shuffle(pictures);
  PSQCollection::Items items{};
  // A set with fewer than sixteen pictures must not be read past its end.
  std::copy_n(pictures.begin(), std::min(pictures.size(), items.size()), items.begin());
  return items;
}

int PSQCollectionsManager::UnlockLevel() {
  auto* const data = PSQDataController::Instance();
  return data ? data->Econ().UnlockLevelCollections : 0;
}

bool PSQCollectionsManager::Unlocked() const {
  return MetaGame().PlayerLevel() >= UnlockLevel();
}

PSQCollection* PSQCollectionsManager::GetCollection(int imageSetIndex) {
  // Null for -1, the default background, and for other numbers out of range, so callers can pass
  // an index unchecked.
  return imageSetIndex >= 0 && imageSetIndex < count() ? &collections[imageSetIndex] : nullptr;
}

// ---- keeping them ----

void PSQCollectionsManager::SaveToJson() const {
  Json all = Json::EmptyArray();
  for (const PSQCollection& collection : collections) all.Add(collection.Serialize());
  Prefs::SetJson(
      COLLECTIONS_KEY,
      Json().Set("collections", all).Set(kBackground, backgroundIndex).Set("ftuxShown", ftuxShown));
}

void PSQCollectionsManager::LoadFromJson() {
  const Json stored = Prefs::GetJson(COLLECTIONS_KEY);
  // With nothing stored yet, the fresh collections stay as they are.
  if (!stored.IsObject()) return;
  Log::Info("PSQCollection LoadFromJson: \n", PrettyPrint::printJSON(stored));
  ftuxShown = stored["ftuxShown"].Bool();
  for (size_t i = 0; i < collections.size(); ++i)
    collections[i].Deserialize(stored["collections"][i]);
  backgroundIndex = stored[kBackground].Int();
  // A stored number without a collection, such as one from a longer list of sets, falls back to
  // the default.
  if (!GetCollection(backgroundIndex)) backgroundIndex = DEFAULT_BG_INDEX;
}

// ---- finding pictures ----

int PSQCollectionsManager::ItemsPerLevel(int levelIndex) const {
  const PSQEcon& econ = PairsEcon();
  // Levels count from 0 here, but the unlock level from 1. Unlocking at 10 with every third level
  // due gives the indexes 9, 12, 15 and so on.
  const bool due = levelIndex >= UnlockLevel() - 1 && levelIndex % econ.LevelPerCollection == 0;
  return due ? econ.CollectionItemPerLevel : 0;
}

std::vector<int> PSQCollectionsManager::GetRandomItems(int count, int setIndex) const {
  // Shuffles a copy, so the pictures drawn are all different and the collection keeps its order.
  // Unlike GetRandomItemIndex, this can also give the sixteenth.
  PSQCollection::Items items = collections.at(setIndex).itemIndexes;
  Random().Shuffle(items);
  return {items.begin(), items.begin() + std::clamp(count, 0, PSQCollection::CollectionSize)};
}

static constexpr int kSetsAtFirst = 1, kSetsForEachFull = 2;

int PSQCollectionsManager::SetsInPlay() const {
  if (!Unlocked()) return count();
  // None paid gives one set, one gives three, two give five.
  int sets = kSetsAtFirst + kSetsForEachFull * CompletedCollections();
  for (const PSQCollection& begun : collections)  // also when fewer were full
    if (begun.CollectedItems() > 0) sets = std::max(sets, begun.imageSetIndex + 1);
  return std::min(count(), sets);
}

std::string PSQCollectionsManager::BroughtByTheLastFull() const {
  const int end = kSetsAtFirst + kSetsForEachFull * CompletedCollections();
  std::vector<std::string> names;
  // With one paid, end is 3 and the indexes 1 and 2 are new. At least one must be paid, or the
  // index would start below zero. Sets already begun are left out, as they are not new to the
  // player.
  for (int index = end - kSetsForEachFull; index < std::min(count(), end); ++index)
    if (collections[index].CollectedItems() == 0) names.push_back(collections[index].name);
  return Join(names, ", ");
}

GiftCollection PSQCollectionsManager::GetRandomItem() const {
  // The last set in play is left out of the draw, unless it is the only one.
  const auto inPlay = std::span(collections).first(std::max(SetsInPlay() - 1, 1));
  const bool allAreFull = std::ranges::all_of(inPlay, &PSQCollection::IsCompleted);
  std::vector<int> drawn;
  for (const PSQCollection& one : inPlay)
    if (allAreFull || !one.IsCompleted()) drawn.push_back(one.imageSetIndex);
  const PSQCollection& collection = collections[Random().Pick(drawn)];
  return {collection.imageSetIndex, collection.GetRandomItemIndex(), collection.IsCompleted()};
}

void PSQCollectionsManager::CollectItem(int setIndex, int spriteIndex) {
  PSQCollection* const collection = GetCollection(setIndex);
  // Once the prize is paid, further copies no longer count. Between completion and payment they
  // still do, and raise it.
  if (!collection || collection->collected) return;
  const auto found = std::ranges::find(collection->itemIndexes, spriteIndex);
  if (found == collection->itemIndexes.end()) return;
  ++collection->itemProgression[found - collection->itemIndexes.begin()];
  SaveToJson();
}

void PSQCollectionsManager::HACK_CompleteCollection(int setIndex) {
  // Adds a copy to pictures already found as well, so the prize grows with them.
  for (int& copies : collections.at(setIndex).itemProgression) ++copies;
  SaveToJson();
}

// ---- completing and losing ----

int PSQCollectionsManager::GetCompletedCollectionIndex() const {
  for (const PSQCollection& collection : collections)
    if (collection.IsCompleted() && !collection.collected) return collection.imageSetIndex;
  return -1;
}

bool PSQCollectionsManager::ShowCompletedCollection() {
  const PSQCollectionsManager* const manager = Instance();
  return manager && manager->Unlocked() && manager->GetCompletedCollectionIndex() >= 0;
}

void PSQCollectionsManager::CollectCollectionCompleted(int collectionIndex) {
  PSQCollection* const collection = GetCollection(collectionIndex);
  // Sets the flag and tests its old value in one step, so a second call pays nothing.
  if (!collection || std::exchange(collection->collected, true)) return;
  if (const int reward = collection->CoinReward(); reward > 0) {
    // The name holds the collection's number, which gives each prize an entry of its own.
    const Ledger::Once once(Concat("collection ", collectionIndex));
    Rewards::Give("credits", Decimal(reward),
                  {"Collection Reward", {}, Json().Set("Collection Completed", collection->name)});
  }
  // Stored even when the prize is zero, or the popup would offer this collection again.
  SaveToJson();
}

int PSQCollectionsManager::CompletedCollections() const {
  return int(std::ranges::count_if(collections, &PSQCollection::collected));
}

bool PSQCollectionsManager::ShowLossProgress(int setIndex) {
  const PSQCollection* const collection = GetCollection(setIndex);
  // A loss is worth a warning only if there is something to lose; a complete collection is not at
  // stake.
  return collection && collection->CollectedItems() > 0 && !collection->IsCompleted();
}

void PSQCollectionsManager::ResetProgress(int setIndex) {
  PSQCollection* const collection = GetCollection(setIndex);
  if (!collection) return;
  // Only the copies go. The prize flag stays, and with it the number of sets in play.
  collection->itemProgression.fill(0);
  SaveToJson();
}

// ---- backgrounds ----

void PSQCollectionsManager::SetBackground(int collectionIndex) {
  const PSQCollection* const collection = GetCollection(collectionIndex);
  // The default is open to all, any other background only once its collection is complete, paid or
  // not.
  if (collectionIndex != DEFAULT_BG_INDEX && !(collection && collection->IsCompleted())) return;
  // Set before the notification, because the views that hear it ask for the current index.
  backgroundIndex = collectionIndex;
  chosenBackground.Note();
  NotificationCenter::DefaultCenter()->PostNotification(this, BACKGROUND_CHANGED);
  SaveToJson();
}

// The default one has the number 00.
static std::string BackgroundName(int collectionIndex) {
  // The names start one higher than the indexes and have at least two digits: -1 gives 00, 3 gives
  // 04 and 9 gives 10.
  return Concat("collection_bg_", collectionIndex + 1 < 10 ? "0" : "", collectionIndex + 1);
}

SpriteRef PSQCollectionsManager::GetBackground(int collectionIndex) {
  const std::string name =
      Concat("games/pairs/Collections_bg/", BackgroundName(collectionIndex), "/picture");
  if (Sprites::Has(name)) return Sprites::Get(name);
  Log::Error("PSQCollectionsManager Background texture is not available in Resources");
  return {};
}

SpriteRef PSQCollectionsManager::GetMaskedBackground(int collectionIndex) {
  const std::string name = "games/pairs/previews/" + BackgroundName(collectionIndex);
  // Missing previews are passed over without an error, unlike full backgrounds, and give an empty
  // picture.
  return Sprites::Has(name) ? Sprites::Get(name) : SpriteRef();
}

// ---- their tutorial ----

bool PSQCollectionsManager::ShowFtux() const {
  // Shown once, and only in a level that really brings collection pictures. The player's level
  // counts from 1, ItemsPerLevel from 0.
  return PSQGameplayController::Instance() && Unlocked() && !ftuxShown &&
         ItemsPerLevel(MetaGame().PlayerLevel() - 1) > 0;
}

void PSQCollectionsManager::CompletedFtux() {
  ftuxShown = true;
  SaveToJson();
}

}  // namespace KVQ::Pairsnap

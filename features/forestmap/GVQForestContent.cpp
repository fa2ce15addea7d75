/*
 * Turns a map into the picture of its forest and animates what is added. Initialize must come
 * first: it sets the counters, the full growth and the parent of the shadows that the growing
 * methods build on. AddGrowth and FixTree hand their tweens to AddAnimationSequence, which lets
 * one run and holds the others until PlayNextSequence releases them. The counters move on at once,
 * ahead of the animations.
 */
#include "features/forestmap/GVQForestContent.h"

#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "features/forestmap/ForestMaps.h"
#include "features/forestmap/GVQTree.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace ForestMap {

DESCRIBE(GVQForestContent, Component) {
  REQUIRED(forestId, darkOverlay, trees);
  FIELDS(forestName, forestItems, raidXButtons);
}

const GVQForestContent* GVQForestContent::Layout(int forestId) {
  static constexpr std::string_view kFolder = "features/forestmap/forests";
  std::string path = Concat(kFolder, forestId < 10 ? "/0" : "/", forestId);
  if (!Resources::HasTemplate(path)) {
    Log::Error("Forest Layout Content for forest ", forestId,
               " not found, loading last forest as a failsafe");
    path = Resources::List(kFolder, ".xml").back();
  }
  return Resources::Template(path)->Get<GVQForestContent>();
}

int GVQForestContent::ShareOf(size_t count, int growth) const {
  // Multiplied before it is divided, because whole numbers drop the rest: 6 items at growth 7 of
  // 20 give 42 / 20 = 2, while 7 / 20 would give 0.
  return growth * static_cast<int>(count) / maxGrowth;
}

void GVQForestContent::Initialize(const Map& forestMap) {
  shadowParent = object()->child(0);
  const int stages = ForestMaps::GetForestEconData(forestId).stages;
  maxGrowth = stages > 0 ? stages : static_cast<int>(trees.size());
  // Cut-down trees count here, so felling one takes none of the forest items away.
  currentGrowth = std::min(forestMap.CurrentForestGrowth(true), maxGrowth);
  numTreesActive = ShareOf(trees.size(), currentGrowth);
  numItemsActive = ShareOf(forestItems.size(), currentGrowth);

  const std::vector<MapItem>* const spots = forestMap.GetForestData();
  const size_t known = spots ? spots->size() : 0;
  if (known > trees.size() && CompanyDevices::CompanyDevice())
    Log::Warning("[Forest] Map data does not correspond to tree count.");
  for (size_t i = 0; i < trees.size(); ++i)
    trees[i]->SetGrowthState(i < known ? (*spots)[i].status : 0, true, false, shadowParent);
  for (size_t i = 0; i < forestItems.size(); ++i)
    forestItems[i]->SetActive(static_cast<int>(i) < numItemsActive);
  darkOverlay->MoveToFront();
  ToggleRaidXSpots(false);
}

void GVQForestContent::ToggleRaidXSpots(bool isVisible) {
  for (SceneObject* const spot : raidXButtons) spot->SetActive(isVisible);
}

// ---- growing ----

std::vector<SceneObject*> GVQForestContent::AddGrowth(int addGrowth) {
  const int growth = currentGrowth + addGrowth;
  const int end = ShareOf(trees.size(), growth);
  // Growth past the last tree changes nothing: with 20 trees for 20 stages, a growth of 21 ends
  // here.
  if (end > static_cast<int>(trees.size())) return {};

  std::vector<SceneObject*> growing;
  Sequence all(this);
  for (; numTreesActive < end; ++numTreesActive) {
    // Each tree starts its digging within this call, while its growing waits for its turn. So just
    // the first one on an idle forest has to wait for the shovel; the later ones find their holes
    // dug.
    all.Append(PlayGrowTreeAnimation(numTreesActive, growing.empty() && !animationInProgress));
    growing.push_back(trees[numTreesActive]->originTransform());
  }
  AddAnimationSequence(all);
  // The trees were added first, so these items queue up behind them.
  for (const int last = ShareOf(forestItems.size(), growth); numItemsActive < last;)
    AddAnimationSequence(PlayNewForestItemSequence(numItemsActive++));
  currentGrowth = growth;
  return growing;
}

SceneObject* GVQForestContent::FixTree(int treeIndex) {
  // Initialize counted cut-down trees as well, so regrowing one moves no counter.
  AddAnimationSequence(
      PlayGrowTreeAnimation(treeIndex, !animationInProgress && treeIndex == numTreesActive));
  return trees[treeIndex]->originTransform();
}

Tween GVQForestContent::PlayGrowTreeAnimation(int treeID, bool delayGrowth) {
  return trees[treeID]->SetGrowthState(MapItem::kGrown, false, delayGrowth, shadowParent);
}

// The forest darkens, and the newcomer appears alone in the light.
Tween GVQForestContent::PlayNewForestItemSequence(int itemID) {
  SceneObject* const item = forestItems[itemID];
  const auto reveal = [this, item] {
    // One cloneItem is enough, since the queue lets no two newcomers overlap. The item itself
    // stays hidden until `settle`.
    cloneItem = SceneObject::Copy(item, item->parent());
    cloneItem->SetActive(true);
    cloneItem->SetParent(darkOverlay);
    Tween::Alpha(cloneItem, 1, 1).From(0.f);
    Resources::Make("features/forestmap/Sprout", cloneItem);
    PlayAnySound("TreeItemGet");
  };
  const auto settle = [this, item] {
    cloneItem->Destroy();
    item->SetActive(true);
  };
  return Sequence(this)
      .Append(Tween::Alpha(darkOverlay, 0.5f, 0.25f))
      .Wait(0.15f)
      .Call(this, reveal)
      .Wait(1.15f)
      .Append(Tween::Alpha(darkOverlay, 0, 0.25f))
      .Call(this, settle);
}

// ---- one at a time ----

void GVQForestContent::AddAnimationSequence(Tween nextSequence) {
  nextSequence.OnComplete(this, &GVQForestContent::PlayNextSequence);
  // The old flag decides: on an idle forest the tween just runs on, on a busy one it is paused for
  // its turn.
  if (!std::exchange(animationInProgress, true)) return;
  nextSequence.Pause();
  animationQueue.push_back(nextSequence);
}

void GVQForestContent::PlayNextSequence() {
  // The flag stays set from one queued animation to the next, so that one added later cannot jump
  // ahead.
  animationInProgress = !animationQueue.empty();
  if (!animationInProgress) return;
  animationQueue.front().Play();
  animationQueue.pop_front();
}

}  // namespace ForestMap

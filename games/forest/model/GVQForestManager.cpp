/*
 * Applies the forest's rules to the record behind Me(), with prices, stages and chests read from
 * GVQGameEcon. AddGrowth charges for a tree and marks it grown. Once the forest has all its
 * stages, ContinueNextForest puts a fresh map in its place and saves. The chest is tracked apart
 * from the trees, by comparing currentChestID with the forest's ID, so it can be collected at any
 * growth.
 */
#include "games/forest/model/GVQForestManager.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/due/Price.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Deeds.h"
#include "app/player/Ledger.h"
#include "app/player/PlayerHooks.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/WordGameEventsController.h"
#include "features/forestmap/ForestMaps.h"
#include "features/forestmap/GVQForestContent.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQPlayer.h"

#include <algorithm>
#include <cmath>

namespace Groveline {

static const GameManager<GVQForestManager> forestManager(kForestGame, "GVQForestManager", 5,
                                                         InMinigames::kStays);

bool GVQForestManager::IsFeatureUnlocked() {
  return Me().level() >= GVQGameEcon::Instance()->grovelineUnlockLevel;
}

int GVQForestManager::CurrentForestID() const {
  return Me().currentForestID;
}

const std::vector<GVQForestData>& GVQForestManager::ForestDataList() const {
  return GVQGameEcon::Instance()->forests;
}

const GVQForestData& GVQForestManager::CurrentForestData() const {
  const auto& forests = ForestDataList();
  // IDs count from 1 and the list from 0. An ID outside the list gets the nearest forest: with 50
  // forests, 51 gives the last and 0 the first. The list must not be empty.
  return forests[std::clamp(CurrentForestID(), 1, static_cast<int>(forests.size())) - 1];
}

bool GVQForestManager::IsAtLastForest() const {
  return CurrentForestID() >= std::ssize(ForestDataList());
}

const GVQForestContent* GVQForestManager::GetForestLayout(int forestId) const {
  return GVQForestContent::Layout(forestId);
}

// ---- trees ----

int GVQForestManager::CurrentForestGrowth() const {
  return Me().forestMapData.CurrentForestGrowth(false);
}

bool GVQForestManager::CurrentForestContainsDamagedTrees() const {
  return Me().forestMapData.ContainsDamagedTrees();
}

// Any forest after the first proves an earlier planting. In the first one damaged trees count too,
// so a raid on the only tree does not turn this back to false.
bool GVQForestManager::HasEverPlanted() const {
  return CurrentForestID() > 1 || Me().forestMapData.CurrentForestGrowth(true) > 0;
}

// One damaged tree halves the price of every stage, not just of its own repair. A price of 241
// becomes 120, and 243 becomes 122.
int GVQForestManager::GetGrowOrFixCost(int growthLevel) const {
  const int price = CurrentForestData().GetGrowthCost(growthLevel);
  // Halves go to the even neighbour.
  return CurrentForestContainsDamagedTrees() ? static_cast<int>(std::lrint(price / 2.0)) : price;
}

// Spends a copy of the balance stage by stage. With 500 acorns and stages at 240, 250 and 260, the
// first two leave 10 and the answer is 2.
int GVQForestManager::AffordableGrowthStages() const {
  int balance = Me().acorns(), count = 0;
  for (int growth = CurrentForestGrowth(); growth < CurrentMaxGrowth(); ++growth) {
    const int price = GetGrowOrFixCost(growth);
    if (balance < price) continue;
    balance -= price;
    ++count;
  }
  return count;
}

// Looks for the named damaged tree first, then for the first tree in map order that is not grown,
// which may be a damaged one as well. The pointer leads into the player's record, so a write
// through it changes the saved map. Null means no map or nothing left to grow.
static MapItem* SpotToGrow(int damagedTreeId) {
  std::vector<MapItem>* const spots = Me().forestMapData.GetForestData();
  if (!spots) return nullptr;
  for (MapItem& spot : *spots)
    if (spot.IsTree() && spot.id == damagedTreeId && spot.status == MapItem::kDamaged) return &spot;
  for (MapItem& spot : *spots)
    if (spot.IsTree() && spot.status != MapItem::kGrown) return &spot;
  return nullptr;
}

void GVQForestManager::AddGrowth(int damagedTreeIdToFix, Callback<void(bool)> onServerResponse) {
  // At full growth no spot is sought, and without a spot the condition below ends before Charge,
  // so nothing is paid for nothing.
  MapItem* const spot = IsAtMaxGrowth() ? nullptr : SpotToGrow(damagedTreeIdToFix);
  // Read before the status is overwritten, since the price's source and the count of regrown trees
  // depend on it.
  const bool regrows = spot && spot->status == MapItem::kDamaged;
  // The cost is fixed before the tree grows. Afterwards the growth is one higher and the discount
  // for damage may be gone.
  const Price price{.amount = CurrentGrowthCost(),
                    .currency = CurrencyType::goldenCurrency,
                    .source = regrows ? "Forest Regrowth" : "Forest Growth",
                    .staysWithSave = true};
  if (!spot || !price.Charge()) {
    if (onServerResponse) onServerResponse(false);
    return;
  }
  spot->status = MapItem::kGrown;
  Me().treesRegrown += regrows;
  // Saved before anyone is told, so listeners find the new state in the record.
  Me().SaveState();

  PlayerHooks::Get().profileChanged.Run(false);
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnStarsChanged");
  if (auto* const events = WordGameEventsController::Instance()) events->OnForestUpdated();
}

void GVQForestManager::AddFTUXAcorn() {
  const GVQForestData& forest = CurrentForestData();
  const int growth = CurrentForestGrowth();
  // Takes the full prices of this stage and the next, without the discount for damage.
  Rewards::Give("golden_plain", forest.GetGrowthCost(growth) + forest.GetGrowthCost(growth + 1),
                {""});
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnStarsUpdated");
}

// ---- from forest to forest ----

static void BeginForest(int level) {
  // Replaces the whole map, so the trees of the forest before are not kept.
  Me().currentForestID = level;
  Me().forestMapData = ForestMaps::CreateMap(level, 0, 0, false);
  Me().SaveState();
}

bool GVQForestManager::ContinueNextForest() {
  // A forest with stages left, or the last one, stays as it is.
  if (!IsAtMaxGrowth() || IsAtLastForest()) return false;
  BeginForest(CurrentForestID() + 1);
  Deeds::Count();  // of the touch that began it
  // At once: events open with a forest, and one of them pays when its chest is collected.
  if (auto* const calendar = GameEventsManager::Instance(); calendar && calendar->isAvailable())
    calendar->RequestAtOnce();
  if (auto* const events = WordGameEventsController::Instance()) events->OnForestComplete(1);
  ForestHooks::Get().flushPlayerData.Run();
  return true;
}

bool GVQForestManager::IsForestChestCollected() const {
  return Me().currentChestID >= CurrentForestID();
}

// Matched by the forest's level, not by place in the list. A level without a chest of its own gets
// the first, so the list must not be empty.
const GVQForestChestData& GVQForestManager::GetCurrentChestData() const {
  const auto& chests = GVQGameEcon::Instance()->forestChests;
  const auto own =
      std::ranges::find(chests, CurrentForestLevel(), &GVQForestChestData::forestLevel);
  return own == chests.end() ? chests.front() : *own;
}

bool GVQForestManager::CollectForestChest() {
  if (IsForestChestCollected()) return false;
  // Lives until the function returns, so both payments and the save fall within it.
  const Ledger::Once goesWithTheForest;
  const GVQForestChestData& chest = GetCurrentChestData();
  Me().currentChestID = CurrentForestID();  // also after a jump over forests: one chest, once
  CurrencyController::CreditBalance(chest.coins, "Forest Completed", {}, true);
  Rewards::Give("golden_won", chest.acorns, {"Forest Completed"});
  Me().SaveState();
  return true;
}

bool GVQForestManager::WantsAVisit() const {
  return AffordableGrowthStages() >= 1 || !IsForestChestCollected() ||
         (IsAtMaxGrowth() && !IsAtLastForest());
}

// Leaves currentChestID alone: a jump beyond it leaves one chest to collect, and a jump back to or
// below it leaves none.
void GVQForestManager::Hack_SetForestLevel(int level) {
  BeginForest(std::clamp(level, 1, static_cast<int>(ForestDataList().size())));
}

}  // namespace Groveline

/*
 * Sells the objects of the current restaurant and moves the player on once it is finished. The
 * progress itself lies in LDQPlayer, as its map, level and chest number; this class keeps only the
 * id of the last built object and the stars not yet reported. AddGrowth picks an object from the
 * map, charges for it, then saves and tells the listeners. When all stages are intact,
 * ContinueNextRestaurant raises the level, and the higher number lets CollectForestChest pay
 * again. Loading the Game scene reports the stars.
 */
#include "games/restaurant/model/LDQRestaurantManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/due/Price.h"
#include "app/player/Deeds.h"
#include "app/player/Ledger.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "events/frame/WordGameEventsController.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"

#include <algorithm>

namespace Larderlux {

static const GameManager<LDQRestaurantManager> restaurantManager(kRestaurantGame,
                                                                 "LDQRestaurantManager", 3);

void LDQRestaurantManager::InitKestrelSingleton() {
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &LDQRestaurantManager::OnSceneLoaded);
}

void LDQRestaurantManager::OnSceneLoaded(SceneType sceneType) {
  if (sceneType == SceneType::Game) TrackAndClearSessionStars();
}

void LDQRestaurantManager::TrackAndClearSessionStars() {
  // The counter is zeroed as it is read, so each star is reported once; a count of zero sends
  // nothing.
  if (const int stars = std::exchange(starsEarnedInSession, 0))
    player()->TrackNonCoinReward("Restaurant Growth", {}, "Golden Currency", ToText(stars));
}

const std::vector<LDQLevelDef>& LDQRestaurantManager::RestaurantDataList() const {
  return LDQGameEcon::LevelDefs();
}

const LDQLevelDef& LDQRestaurantManager::CurrentRestaurantData() const {
  const auto& all = RestaurantDataList();
  // Restaurant numbers start at 1, positions in the list at 0. A number outside the list gives the
  // nearest end: with 40 levels, 41 yields the last and 0 the first. The list must hold at least
  // one level, as clamp needs an upper bound of 1 or more.
  return all.at(std::clamp<int>(CurrentRestaurantID(), 1, std::ssize(all)) - 1);
}

// ---- building ----

Decimal LDQRestaurantManager::CurrentGrowthCost() const {
  // While anything is damaged the next new object has no price here. The position of the first
  // broken item serves as the index of its cost.
  if (CurrentForestContainsDamagedTrees())
    return CurrentRestaurantData().getBuildCost(FirstDamagedItemId()) / 2;
  return CurrentRestaurantData().getBuildCost(CurrentRestaurantStage());
}

int LDQRestaurantManager::GetNumOfCanBuyRestaurantItems() const {
  const int first = CurrentRestaurantStage(), total = map().TotalRestaurantItemsGrowthCount();
  int count = 0;
  for (Decimal sum; first + count < total; ++count) {
    sum += CurrentRestaurantData().getBuildCost(first + count);
    // An object counts only if coins are left over after it. With 300 credits and costs of 100 and
    // 200, the first leaves 200 and counts, the second brings the sum to 300 and ends the loop, so
    // the result is 1.
    if (sum >= player()->credits()) break;
  }
  return count;
}

// An id that matches no damaged item falls through to the second loop, which takes the first item
// in list order that is damaged or unbuilt. The pointer leads into the given list, so writing
// through it changes the player's map. Null means that everything is built.
static MapItem* ObjectToBuild(std::vector<MapItem>& items, int damagedId) {
  for (MapItem& item : items)
    if (item.id == damagedId && item.status == MapItem::kDamaged) return &item;
  for (MapItem& item : items)
    if (item.status != MapItem::kBuilt) return &item;
  return nullptr;
}

bool LDQRestaurantManager::AddGrowth(int damagedTreeIdToFix) {
  player()->LocalDataIntegrityCheck();
  MapItem* const target = ObjectToBuild(*map().GetRestaurantData(), damagedTreeIdToFix);
  // Must be read before the status is overwritten below, because the label and the repair count
  // depend on it.
  const bool repair = target && target->status == MapItem::kDamaged;
  // The price is also fixed before the object is marked as built: CurrentGrowthCost reads the map
  // and would otherwise give the cost of the object after this one.
  const Price price{CurrentGrowthCost(), CurrencyType::credits,
                    repair ? "Fix Object" : "Restaurant Objects"};
  if (!target || !price.CanPay()) return false;

  LastBuiltObjectId = target->id;
  target->status = MapItem::kBuilt;  // first, as the screen counts anew what he can still pay
  player()->repairs += repair;
  {
    const Ledger::Once goesWithTheBuilding;  // where that is gone, the price comes back
    price.Charge();
    Rewards::Give("golden_won", 1, {""});
  }
  ++starsEarnedInSession;
  player()->SaveState();
  if (auto* const events = WordGameEventsController::Instance()) events->OnForestUpdated();
  PlayerHooks::Get().profileChanged.Run(true);
  NotificationCenter::DefaultCenter()->PostNotification(this, "UpdateRestaurantNotification");
  return true;
}

// ---- from restaurant to restaurant ----

bool LDQRestaurantManager::ContinueNextRestaurant() {
  // Only intact objects count towards the maximum, so a single damaged one holds the player back
  // until it is repaired.
  if (!IsAtMaxGrowth() || IsAtLastLevel()) return false;
  player()->MoveTo(CurrentRestaurantID() + 1);
  if (auto* const events = WordGameEventsController::Instance()) events->OnLevelComplete(1);
  Prefs::SetTime(kLastLevelDateKey, DateTimeCheat::UtcNow());
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnLevelUp");
  player()->SaveState();
  // Comes after MoveTo, so the event carries the number of the new restaurant: finishing 4 reports
  // 5.
  App::Tracker()->track(Concat(Events::LEVEL_REACHED, "_", CurrentRestaurantID()));
  return true;
}

void LDQRestaurantManager::CollectForestChest() {
  if (IsForestChestCollected()) return;
  const Ledger::Once goesWithTheRestaurant;
  // Recorded before the spins are given, so that a second call for the same restaurant stops at
  // the check above.
  player()->currentChestID = CurrentRestaurantID();
  Deeds::Count();  // it opens a moment after his touch
  Rewards::Give("spins", LDQGameEconHelper::GetCurrentLevelChestData().spins, {"Restaurant Chest"});
}

void LDQRestaurantManager::Hack_SetForestLevel(int level) {
  player()->MoveTo(std::clamp<int>(level, 1, std::ssize(RestaurantDataList())));
  player()->SaveState();
}

void LDQRestaurantManager::Hack_SetRestaurantComplete() {
  // The whole map is replaced, so pointers to items of the old one are no longer valid.
  map() = LDQGameEconHelper::CreateCompletedMap(CurrentRestaurantID());
  player()->SaveState();
  RestaurantHooks::Get().restaurantCompletedByHand.Run();
}

}  // namespace Larderlux

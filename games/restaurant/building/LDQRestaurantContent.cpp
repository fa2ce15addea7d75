/*
 * Shows a restaurant as its map describes it, then plays each change as an animation. Initialize
 * cuts the layout down to the size of the map and fills the counts and raid spots, so it has to
 * come before building, repairs or raids. AddGrowth and FixTree turn changes into sequences and
 * hand them to one queue, which lets a single one play at a time. The counts run ahead of the
 * picture: they rise when growth is added, not when its animation ends.
 */
#include "games/restaurant/building/LDQRestaurantContent.h"

#include "app/support/CompanyDevices.h"
#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "games/restaurant/building/LDQRestaurantObject.h"
#include "games/restaurant/building/Person.h"
#include "games/restaurant/building/RaidXSpotButton.h"
#include "games/restaurant/model/Map.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(LDQRestaurantContent, Component) {
  REQUIRED(graphicRaycaster, ceiling, room, damageLayer);
  FIELDS(levelId, objects, customers, laterPeople, laterLights);
}

template <class T>
static void KeepFirst(std::vector<Ref<T>>& all, size_t count) {
  // Destroys from the end, so the things built last go first. A list that is already short enough
  // stays as it is.
  for (; all.size() > count; all.pop_back()) all.back()->object()->Destroy();
}

void LDQRestaurantContent::ComeAgain(int times, const Color& light) {
  // The first showing, with 0 times before it, keeps the people and colours of the layout.
  if (times < 1) return;
  if (!laterPeople.empty()) {
    // Takes the rooms in turn and starts over: with 3 names, times 1 gives the first, and so does
    // times 4.
    const std::string& from = laterPeople[(times - 1) % laterPeople.size()];
    for (Person* const person : room->GetAllBelow<Person>()) person->GiveWayTo(from);
  }
  // People take only 0.4 of the light; the other 0.6 comes from the default colour.
  const Color onPeople = Lerp(light, Color(), 0.6f);
  // This and the tints below are multiplied into what is there, so a second call on the same copy
  // would apply the light twice.
  for (LDQRestaurantObject* const item : objects)
    item->colorNormalObj = item->colorNormalObj * (item->GetPerson() ? onPeople : light);
  for (Image* const part : room->GetAllBelow<Image>())
    part->SetTint(part->tint() * (part->object()->Get<Person>() ? onPeople : light));
  auto* const above = ceiling->Get<Surface>();
  above->SetTint(above->tint() * light);
}

void LDQRestaurantContent::Initialize(const Map& restaurantMap) {
  constexpr size_t kObjectsPerCustomer = 5;
  // A map without an area counts as having no items, and then all objects and customers are
  // dropped.
  const std::vector<MapItem> items =
      restaurantMap.area.empty() ? std::vector<MapItem>() : *restaurantMap.GetRestaurantData();
  // After this there are no more objects than items, which the loop over the item states relies
  // on.
  KeepFirst(objects, items.size());
  // Whole fives only: 9 items keep one customer, 10 keep two.
  KeepFirst(customers, items.size() / kObjectsPerCustomer);
  if (items.size() > objects.size() && CompanyDevices::CompanyDevice())
    Log::Warning("[Restaurant] Map data does not correspond to object count.");

  NumObjectsActive = restaurantMap.CurrentRestaurantStage(true);
  // Comes after the trimming, because CustomersFor works with the sizes of both lists.
  NumCustomerStagesActive = CustomersFor(NumObjectsActive);
  for (size_t i = 0; i < objects.size(); ++i)
    objects[i]->SetObjectState(items[i].status, true, false);
  for (int i = 0; i < std::ssize(customers); ++i)
    customers[i]->SetAlpha(i < NumCustomerStagesActive ? 1 : 0);
  // Holes lie over all things; smoke rises behind the people.
  for (LDQRestaurantObject* const item : objects) item->MoveDamageTo(damageLayer, room);

  const auto spots = object()->GetAllBelow<RaidXSpotButton>(true);
  raidXButtons.assign(spots.begin(), spots.end());
  ToggleRaidXSpots(false);
}

void LDQRestaurantContent::StartlePeople(const LDQRestaurantObject* broken) {
  // The noise and the figures are both measured in the room's coordinates, so the 400 below is a
  // distance within the room.
  const Vec2 noise = PlaceIn(room, broken->AttackTransform());
  const auto hears = [&](Person* person) {
    if (Distance(person->Figure(room), noise) < 400) person->Startle(noise, room);
  };
  // Some objects are people themselves. Those not built yet are passed over, as are customers who
  // have not arrived in the loop after this.
  for (const LDQRestaurantObject* const item : objects)
    if (item->GetPerson() && item->GrowthState() != LDQRestaurantObject::kUnbuilt)
      hears(item->GetPerson());
  for (int i = 0; i < NumCustomerStagesActive; ++i)
    for (Person* const guest : customers[i]->object()->GetAllBelow<Person>()) hears(guest);
}

void LDQRestaurantContent::CalmPeople() {
  for (Person* const person : room->GetAllBelow<Person>()) person->CalmDown();
}

// Shares the customers out over the objects, rounded down: with 10 objects and 2 customers, 4
// built give 0, 5 to 9 give 1 and 10 give 2. No objects give 0, which also avoids dividing by
// zero.
int LDQRestaurantContent::CustomersFor(int builtObjects) const {
  const int all = static_cast<int>(objects.size());
  return all == 0 ? 0 : std::min(builtObjects, all) * static_cast<int>(customers.size()) / all;
}

// Searches upward for the smallest number of objects that brings this customer: with 10 objects
// and 2 customers, 5 for the first and 10 for the second. An index above the number of customers
// ends at the number of objects.
int LDQRestaurantContent::TotalObjectsToGetCustomer(int customerIndex) const {
  int built = 0;
  while (built < std::ssize(objects) && CustomersFor(built) < customerIndex) ++built;
  return built;
}

// Switches the objects on and off and leaves the alpha alone, so a guest who has not arrived stays
// invisible when all are shown again.
void LDQRestaurantContent::ShowItems(bool show) {
  for (const LDQRestaurantObject* const item : objects) item->object()->SetActive(show);
  for (const FadeGroup* const customer : customers) customer->object()->SetActive(show);
}

void LDQRestaurantContent::ToggleNextItemSilhouette(bool isOn) {
  // Building goes in list order, so the count of built objects is also the index of the next one.
  // When all are built, nothing happens.
  if (NumObjectsActive < std::ssize(objects)) objects[NumObjectsActive]->ToggleSilhouette(isOn);
}

// ---- building ----

std::vector<SceneObject*> LDQRestaurantContent::AddGrowth(int addGrowth) {
  const int end = std::min(NumObjectsActive + addGrowth, static_cast<int>(objects.size()));
  Sequence growth(this);
  std::vector<SceneObject*> places;
  for (int id = NumObjectsActive; id < end; ++id) {
    // Only the first object of the batch asks for the delay, and only if nothing is playing yet.
    growth.Append(PlayGrowTreeAnimation(id, !animationInProgress && id == NumObjectsActive));
    places.push_back(objects[id]->origin);
  }
  // The whole batch enters the queue as one sequence, so its objects grow one after another with
  // nothing in between.
  AddAnimationSequence(growth);
  NumObjectsActive += addGrowth;
  // Guests are queued behind the growth, one sequence each. With 10 objects and 2 customers, going
  // from 4 to 6 built brings one guest.
  for (; NumCustomerStagesActive < CustomersFor(end); ++NumCustomerStagesActive)
    AddAnimationSequence(PlayNewForestItemSequence(NumCustomerStagesActive));
  return places;
}

SceneObject* LDQRestaurantContent::FixTree(int treeIndex) {
  // For an index out of range it returns this picture's own object, so effects still have a place
  // to fly to.
  if (treeIndex < 0 || treeIndex >= std::ssize(objects)) return object();
  Sequence repair =
      PlayGrowTreeAnimation(treeIndex, !animationInProgress && treeIndex == NumObjectsActive);
  // Tested after the repaired object has been given its new state. If no damage is left, the
  // people calm down at the end of this sequence, not at once.
  if (std::ranges::none_of(objects, [](const LDQRestaurantObject* item) {
        return item->GrowthState() == LDQRestaurantObject::kDamaged;
      }))
    repair.Call(this, &LDQRestaurantContent::CalmPeople);
  AddAnimationSequence(repair);
  return objects[treeIndex]->origin;
}

Sequence LDQRestaurantContent::PlayGrowTreeAnimation(int treeID, bool delayGrowth) {
  return objects[treeID]->SetObjectState(LDQRestaurantObject::kBuilt, false, delayGrowth);
}

Sequence LDQRestaurantContent::PlayNewForestItemSequence(int itemID) {
  return Sequence(this)
      .Wait(1.15f)
      .Call([] { PlaySound("GuestArrives"); })
      .Append(Tween::Alpha(customers[itemID]->object(), 1, 1))
      .Wait(1.15f);
}

// The first sequence plays straight away; one added while another is in progress is paused and
// waits in line. Each gets PlayNextSequence as its completion, and without that the queue would
// stop.
void LDQRestaurantContent::AddAnimationSequence(Sequence nextSequence) {
  nextSequence.OnComplete(this, &LDQRestaurantContent::PlayNextSequence);
  if (!std::exchange(animationInProgress, true)) return;
  nextSequence.Pause();
  animationQueue.push_back(nextSequence);
}

void LDQRestaurantContent::PlayNextSequence() {
  // An empty queue clears the flag, so the next sequence to be added starts at once.
  animationInProgress = !animationQueue.empty();
  if (!animationInProgress) return;
  animationQueue.front().Play();
  animationQueue.pop_front();
}

// ---- raids ----

FadeGroup* LDQRestaurantContent::RaidRaycaster() const {
  return graphicRaycaster.get();
}

void LDQRestaurantContent::ToggleRaidXSpots(bool isVisible) {
  for (const RaidXSpotButton* const spot : raidXButtons) spot->object()->SetActive(isVisible);
}

std::vector<RaidXSpotButton*> LDQRestaurantContent::PickRaidSpotButtons() const {
  constexpr Rect kBelowPrize{-438, -720, 876, 1115};  // which stands above all dishes
  std::vector<RaidXSpotButton*> spots;
  std::vector<Vec2> places;
  // Those that are placed first may leave no room for the last.
  for (int tries = 0; tries < 20; ++tries) {
    // Each try starts again from the full list, since the one before shuffled and shortened its
    // copy.
    spots.assign(raidXButtons.begin(), raidXButtons.end());
    Random().Shuffle(spots);
    // A layout with fewer than 4 spots gives all it has.
    spots.resize(std::min<size_t>(spots.size(), 4));
    FreePlaces dishes(room, {220, 220});
    places.clear();
    for (const RaidXSpotButton* const spot : spots)
      places.push_back(dishes.Take(spot->object()->position(), kBelowPrize));
    // Stops at the first arrangement with room for all. If all 20 tries are crowded, the last one
    // is used.
    if (!dishes.crowded()) break;
  }
  // The spots are moved only after the search, so every try reads their original positions and not
  // those of a failed one.
  for (size_t i = 0; i < spots.size(); ++i) spots[i]->object()->SetPosition(places[i]);
  return spots;
}

}  // namespace Larderlux

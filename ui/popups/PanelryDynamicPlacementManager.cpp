/*
 * Keeps one point for each location and puts new copies of templates there, or at the root of the
 * scene. Points report themselves to the topmost manager when they start and leave it when they
 * are destroyed. PlacePropnode makes the copy and Place finds it a parent, so a point must have
 * started before anything is placed at it.
 */
#include "ui/popups/PanelryDynamicPlacementManager.h"

#include "app/SceneManagers.h"
#include "common/Extensions.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

DESCRIBE(PanelryDynamicPlacementManager, Component) {
  REQUIRED(moldkitsFromFolder);
}
DESCRIBE(DynamicPlacementPoint, Component) {
  FIELDS(myLocation);
}

// Registered during static initialisation; the function builds the manager's object from its
// resource for the scene types listed.
static const SceneManagers::Entry panelryDynamicPlacementManager(
    kAllGames, "DynamicPlacement", {SceneType::Lobby, SceneType::Game, SceneType::Special}, 90,
    [](SceneObject& object) { Resources::Make("ui/popups/placement", &object); });

// ---- places ----

void DynamicPlacementPoint::OnStart() {
  if (auto* const manager = PanelryDynamicPlacementManager::Instance())
    manager->TryToAddPlacementPoint(this, myLocation);
}

void DynamicPlacementPoint::OnDestroyed() {
  if (auto* const manager = PanelryDynamicPlacementManager::Instance())
    manager->RemovePlacementPoint(this, myLocation);
}

void DynamicPlacementPoint::PlaceObject(SceneObject* placed) const {
  placed->SetParent(object(), false);
  ResetLocal(placed);
  // Set after ResetLocal, which would undo it.
  placed->SetPosition({1, 1});
  placed->SetActive(true);
}

void PanelryDynamicPlacementManager::TryToAddPlacementPoint(DynamicPlacementPoint* point,
                                                            DynamicPlacementLocation location) {
  Ref<DynamicPlacementPoint>& known = placementPoints[location];
  // A point that is gone leaves an empty Ref, which a new one may replace; a living one is kept.
  if (known) return Log::Error("Duplicate placement points with position of ", location);
  known = point;
}

// One that was refused has nothing to remove.
void PanelryDynamicPlacementManager::RemovePlacementPoint(const DynamicPlacementPoint* point,
                                                          DynamicPlacementLocation location) {
  const auto known = placementPoints.find(location);
  // Compares the point itself, so that the end of a refused one doesn't remove the one in use.
  if (known != placementPoints.end() && known->second.remains() == point)
    placementPoints.erase(known);
}

// ---- what is put there ----

bool PanelryDynamicPlacementManager::Place(Component* made, std::string_view moldkit,
                                           DynamicPlacementLocation location) {
  if (!made) {
    Log::Error("Moldkit ", moldkit, " not found!");
    return false;
  }
  if (location == DynamicPlacementLocation::none) {
    made->object()->SetParent(nullptr, false);
    return true;
  }
  const auto point = placementPoints.find(location);
  if (point == placementPoints.end() || !point->second) {
    Log::Error("No placement point found/set at ", location, " Destroying moldkit");
    // The copy would otherwise stay without a place; false makes PlacePropnode return null instead
    // of the destroyed object.
    made->object()->Destroy();
    return false;
  }
  point->second->PlaceObject(made->object());
  return true;
}

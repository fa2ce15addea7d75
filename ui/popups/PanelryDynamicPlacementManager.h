#pragma once
// Puts small things on the screen that no scene places by hand: tooltips (DynamicToolTip::Show),
// and what belongs to one of the places marked by a DynamicPlacementPoint.

#include "common/resources/MoldkitsFromFolder.h"
#include "engine/data/Names.h"
#include "ui/overlay/TopmostSingleton.h"

#include <map>

enum class DynamicPlacementLocation { none = 0, bottomCenter = 1 };
ENUM_NAMES(DynamicPlacementLocation, none, bottomCenter)

// Marks a place on its object.
class DynamicPlacementPoint : public Component {
 public:
  DynamicPlacementLocation myLocation = DynamicPlacementLocation::none;

  void PlaceObject(SceneObject* placed) const;

  void OnStart() override;
  void OnDestroyed() override;
};

class PanelryDynamicPlacementManager : public TopmostSingleton<PanelryDynamicPlacementManager> {
 public:
  Ref<MoldkitsFromFolder> moldkitsFromFolder;

  // A location has one point: a second one is refused, with an error in the log.
  void TryToAddPlacementPoint(DynamicPlacementPoint* point, DynamicPlacementLocation location);
  void RemovePlacementPoint(const DynamicPlacementPoint* point, DynamicPlacementLocation location);

  // The T of a new copy of the template named after it; `none` is at the root of the scene. None,
  // with an error in the log, without a template or a point for it.
  template <class T>
  T* PlacePropnode(DynamicPlacementLocation location) {
    T* const made = moldkitsFromFolder->LoadStrictlyTypeNamedMoldkit<T>(true);
    return Place(made, TypeName<T>(), location) ? made : nullptr;
  }

 private:
  bool Place(Component* made, std::string_view moldkit, DynamicPlacementLocation location);

  std::map<DynamicPlacementLocation, Ref<DynamicPlacementPoint>> placementPoints;
};

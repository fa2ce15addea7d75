#pragma once
// Lists the packs of pet food, each on the store's own card.

#include "engine/scene/Component.h"

class IStoreUI;
class WGStoreItem;

class FoodDisplayManager : public Component {
 public:
  // Without a buyer they are bought through the game's store, which must be open.
  void CreatePackItems(SceneObject& container, IStoreUI* buyer = nullptr);
  void MakeItem(int index, SceneObject* parent);
  void RefreshPackItems();

 private:
  IStoreUI* buyer_ = nullptr;
  std::vector<Ref<WGStoreItem>> packDisplays;
};

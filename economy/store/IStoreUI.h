#pragma once
// A screen that sells packs, as its items see it: the store, and the small stores of features.

struct PurchaseModel;
class SceneObject;

class IStoreUI {
 public:
  virtual void RefreshPackItemDisplays() = 0;
  virtual void CreatePackItems() = 0;
  virtual void MakeStoreItem(int index, SceneObject* parent) = 0;
  virtual void PurchaseItemModel(const PurchaseModel& pack) = 0;
  virtual void ShowConnectionRequired() = 0;
  virtual void Close() = 0;

 protected:
  ~IStoreUI() = default;
};

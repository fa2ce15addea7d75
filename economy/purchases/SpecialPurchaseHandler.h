#pragma once
// The base of scene components that handle one package in a way of their own, and the one that
// scenes have for purchases that failed. The pipeline asks neither: it goes by PurchaseClaim.

#include "engine/scene/Component.h"

#include <string>

struct PurchaseModel;

class SpecialPurchaseHandler : public Component {
 public:
  virtual std::string PackageId() const = 0;
  virtual void HandlePurchase(PurchaseModel& purchase) = 0;
  virtual void HandlePurchaseFailed() {}                          // Nothing calls this yet.
  virtual bool CanHandlePurchase(std::string_view id) const = 0;  // Nothing calls this yet.
};

// Nothing uses this yet. Handles no package; asking it to is a fault.
class GeneralPurchaseFailedHandler : public SpecialPurchaseHandler {
 public:
  Ref<SceneObject> purchaseFailedWindow;

  std::string PackageId() const override;
  void HandlePurchase(PurchaseModel& purchase) override;
  bool CanHandlePurchase(std::string_view) const override { return false; }
};

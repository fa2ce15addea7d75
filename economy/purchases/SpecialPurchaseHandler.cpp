/*
 * Shows the failure window as a field of the component, and throws from both package methods
 * because this handler stands for no package.
 */
#include "economy/purchases/SpecialPurchaseHandler.h"

#include "engine/scene/Type.h"

#include <stdexcept>

DESCRIBE(GeneralPurchaseFailedHandler, Component) {
  FIELDS(purchaseFailedWindow);
}

std::string GeneralPurchaseFailedHandler::PackageId() const {
  throw std::logic_error("not implemented");
}

void GeneralPurchaseFailedHandler::HandlePurchase(PurchaseModel&) {
  throw std::logic_error("not implemented");
}

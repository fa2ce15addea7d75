#include "economy/purchases/SpecialPurchaseHandler.h"

#include "engine/scene/Type.h"

#include <stdexcept>

static const auto described =
    Describe<GeneralPurchaseFailedHandler, Component>("GeneralPurchaseFailedHandler")
        .Field("purchaseFailedWindow", &GeneralPurchaseFailedHandler::purchaseFailedWindow);

std::string GeneralPurchaseFailedHandler::PackageId() const {
  throw std::logic_error("not implemented");
}

void GeneralPurchaseFailedHandler::HandlePurchase(PurchaseModel&) {
  throw std::logic_error("not implemented");
}

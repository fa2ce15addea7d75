#pragma once
// Starts billing with the app, and again on each return to it until that has worked; then asks the
// store for its prices.

#include "app/start/AppComponent.h"

class PurchasesComponent : public AppComponent {
 public:
  PurchasesComponent(std::string_view gameName, std::string_view receiver);

  bool RunInMainThread() const override { return true; }
  void initializeOnMainThread() override;
  void onApplicationPause(bool paused) override;
  void QueryInventory();
};

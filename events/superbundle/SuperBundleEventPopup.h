#pragma once
// The window of the super bundle. It also stands over the store, as a fly-out, when coins have run
// out.

#include "events/frame/offer/OfferPopup.h"

class SuperBundleEventPopup : public OfferPopup {
 public:
  void SetRewardAmounts();
  void SetupReady();

  void OnEnabled() override { SetupSale(); }

 private:
  void SetupSale() override;
  bool usesGems() const override;
};

#pragma once
// The starter pack at the head of the store's coins, with its countdown.

#include "economy/store/WGStoreItem.h"

class WGStarterPackStoreItem : public WGStoreItem {
 public:
  Ref<Label> text_countdown_time, text_coins_amount;

  void UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                IStoreUI* storeUI) override;

  void OnCreated() override;

 private:
  void UpdateTimer();
};

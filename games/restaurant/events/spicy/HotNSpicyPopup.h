#pragma once
// Tells of Hot 'n Spicy: what is missing to the next reward, and what each deed is worth.

#include "events/points/PointEventPopup.h"

class HotNSpicyPopup : public PointEventPopup {
 public:
  Ref<Label> collectFireText;
  Ref<Label> attackAmountText, attackBlockedAmountText, raidAmountText, perfectRaidAmountText,
      threeSymbolsAmountText;
  Ref<Button> burningHotButton;

  void OnCreated() override;

 protected:
  void Show(PointEventHandler& handler) override;
};

#pragma once
// The column of event buttons beside the slot machine, and one such button.

#include "events/frame/buttons/EventColumn.h"

namespace Larderlux {

class LDQEventButton : public EventColumnButton {};

struct LDQEventSort {
  static int Compare(const WGEventHandler& a, const WGEventHandler& b);
};

class LDQEventIconListPanel : public EventColumn {
 public:
  LDQEventIconListPanel() : EventColumn(LDQEventSort::Compare) {}

  Ref<LDQEventButton> buttonAttackMadness, buttonRaidMadness, buttonHotSpicySymbols,
      buttonRestaurantMaster;

  LDQEventButton* GetButtonMoldkit(std::string_view eventId) const override;
};

}  // namespace Larderlux

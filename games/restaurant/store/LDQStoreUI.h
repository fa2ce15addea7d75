#pragma once
// The store of the slot machine: it slides in over the slot, whose own bars give way, and stays
// where the player has scrolled it.

#include "economy/store/GameStoreUI.h"

namespace Larderlux {

class LDQStoreUI : public GameStoreUI {
 public:
  void RefreshPackItemDisplays() override;
  void OnDisabled() override;

 protected:
  void Arrive() override;
};

}  // namespace Larderlux

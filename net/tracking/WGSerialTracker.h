#pragma once
// Reports how loyal a new player is: whether the player comes back on certain days after the
// install, and who buys, plays or watches a lot within the first week. Each event goes out once.

#include "app/KestrelSingleton.h"

class WGSerialTracker : public KestrelSingleton<WGSerialTracker> {
 public:
  void OnDeferredReady();
  void PurchaseAndRetention() const;  // also after each purchase

  // For the debug panel, on test devices.
  void resetData();  // Nothing calls this yet. As if the player had never been here.
  // Nothing calls this yet. As if a day had passed since the last visit.
  void debugLoginDayAdvance();

 protected:
  void InitKestrelSingleton() override;
};

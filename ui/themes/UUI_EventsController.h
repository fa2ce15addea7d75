#pragma once
// Switches all touches off and on, for the seconds in which a reward flies and a tap would spoil
// it. Each scene begins with touches on.

#include "app/KestrelSingleton.h"

class UUI_EventsController : public KestrelSingleton<UUI_EventsController> {
 public:
  static void EnableInputs();      // however often they were disabled
  static void DisableInputs();     // Nothing calls this yet.
  void DisallowInputMultiTouch();  // only the first finger counts

 protected:
  void InitKestrelSingleton() override;
};

#pragma once
// A label with the shifted date, in sight while the debug clock is not the device's: a reminder for
// testers, and proof on their screenshots.

#include "app/KestrelSingleton.h"

class KVQDateTimeDisplay : public KestrelSingleton<KVQDateTimeDisplay> {
 public:
  Ref<SceneObject> uiobject;
  Ref<Label> label;

  static void UpdateDateTimeDisplay();

  void OnEnabled() override { UpdateDateTimeDisplay(); }

 protected:
  void InitKestrelSingleton() override;
};

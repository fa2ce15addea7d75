/*
 * Refreshes the label when the simulated date changes, on a repeating tick and when it is enabled.
 * All three use the same static method, which looks up the instance and does nothing without one.
 */
#include "debug/panel/overlay/KVQDateTimeDisplay.h"

#include "app/support/DateTimeCheat.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(KVQDateTimeDisplay, Component) {
  REQUIRED(uiobject, label);
}

void KVQDateTimeDisplay::InitKestrelSingleton() {
  DateTimeCheat::simulatedDateChanged.Add(this, UpdateDateTimeDisplay);
  Every(1, "tick", UpdateDateTimeDisplay);
}

void KVQDateTimeDisplay::UpdateDateTimeDisplay() {
  KVQDateTimeDisplay* const display = Instance();
  if (!display) return;
  display->uiobject->SetActive(DateTimeCheat::mSeconds() != 0);
  display->label->SetText(DateTimeCheat::GetSimulatedDate());
}

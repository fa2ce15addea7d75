#include "debug/panel/overlay/KVQDateTimeDisplay.h"

#include "app/support/DateTimeCheat.h"
#include "engine/ui/graphics/Label.h"

static const auto described = Describe<KVQDateTimeDisplay, Component>("KVQDateTimeDisplay")
                                  .Required("uiobject", &KVQDateTimeDisplay::uiobject)
                                  .Required("label", &KVQDateTimeDisplay::label);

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

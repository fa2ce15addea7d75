#include "features/daily/DailyHooks.h"

DailyHooks& DailyHooks::Get() {
  static auto& hooks = *new DailyHooks;
  return hooks;
}

// So that its questions are listed before the first is asked.
static const DailyHooks& listed = DailyHooks::Get();

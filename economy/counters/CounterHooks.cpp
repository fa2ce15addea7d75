#include "economy/counters/CounterHooks.h"

CounterHooks& CounterHooks::Get() {
  static auto& hooks = *new CounterHooks;
  return hooks;
}

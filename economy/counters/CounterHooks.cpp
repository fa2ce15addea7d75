#include "economy/counters/CounterHooks.h"

CounterHooks& CounterHooks::Get() {
  static auto& hooks = *new CounterHooks;
  return hooks;
}

// Made at once, so that `unanswered` lists its questions before they are first asked.
static const CounterHooks& counterHooks = CounterHooks::Get();

#pragma once
// For long lists that will be asked for soon: they are read on a thread of their own. Where the clock
// stands still meanwhile, nobody would gain by it, so they are read when they are asked for.

#include "engine/data/Clock.h"

#include <future>
#include <utility>

template <class... Work>
auto ReadAhead(Work&&... work) {
  return std::async(Clock::stopped() ? std::launch::deferred : std::launch::async,
                    std::forward<Work>(work)...);
}

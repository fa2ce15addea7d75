#pragma once
// What debug operations of the games ask of the debug panel, which stands above them all. On
// players' devices, and in a build without the panel, nothing comes of it.

#include "app/Steps.h"

#include <string_view>

struct DebugHooks {
  static inline Lasting<DebugHooks> Get;

  Steps<std::string_view, float> showMessage;  // for so many seconds
  Steps<> hidePanel;
};

#pragma once
// Whoever taps a price twice in a moment wants the thing once.
//
//   if (IsDoubleTap(*this)) return;

#include "engine/scene/Component.h"

inline bool IsDoubleTap(Component& button, float moment = 0.35f) {  // seconds
  constexpr std::string_view kTimer = "double tap";
  if (button.HasTimer(kTimer)) return true;
  button.After(moment, kTimer, [] {});
  return false;
}

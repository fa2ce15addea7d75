#pragma once
// Nothing uses this yet. Changes the speed of the whole game while it is held. Pressed in a paused
// game, it only goes on.

#include "engine/data/Names.h"
#include "engine/scene/Component.h"
#include "engine/ui/touch/Pointer.h"

enum class TimeEffect { SpeedUp, SlowDown, Pause };
ENUM_NAMES(TimeEffect, SpeedUp, SlowDown, Pause)

class UIButtonEventSpeedUpTIme : public Component, public PressHandler, public HoverHandler {
 public:
  static constexpr float fastTimeScale = 8, slowTimeScale = 0.2f, pauseTimeScale = 0;

  TimeEffect timeEffect = TimeEffect::SpeedUp;

  void ResetTimeScale();

  void OnPointerDown(const Pointer&) override;
  void OnPointerUp(const Pointer&) override;
  void OnPointerExit(const Pointer& pointer) override { OnPointerUp(pointer); }
};

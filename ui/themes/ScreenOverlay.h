#pragma once
// Darkens or whitens the whole screen and keeps fingers from it meanwhile, for hints and chests.

#include "app/KestrelSingleton.h"
#include "engine/data/Geometry.h"

class ScreenOverlay : public KestrelSingleton<ScreenOverlay> {
 public:
  Ref<Graphic> screenBlocker;

  void ToggleDarkener(bool state, bool animated = false, float duration = 0.4f);
  // Nothing calls this yet.
  void ToggleWhiteout(bool state, bool animated = true, float duration = 0.4f);
  void SetColor(const Color& color);  // at once; fingers as before

 private:
  void InitKestrelSingleton() override;
  void Show(bool state, const Color& color, bool animated, float duration);
};

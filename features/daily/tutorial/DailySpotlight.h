#pragma once
// How each step of the daily challenge's tutorial points at something: lifted above the dimmed
// screen, with a tooltip that stays until the step is over.

#include "ui/popups/DynamicToolTip.h"

#include <vector>

class DailySpotlight {
 public:
  void Show(const std::vector<SceneObject*>& lifted, SceneObject* target, ToolTipSettings tip,
            float fadeIn = 0.5f);
  void Close(bool atOnce = false);  // nothing while it is not open

 private:
  Ref<DynamicToolTip> TT;
  bool open_ = false;
};

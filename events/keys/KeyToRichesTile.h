#pragma once
// The key on the word board. What it is good for stands in the top bar, clear of the words.

#include "events/board/FlyingThing.h"

class KeyToRichesTile : public FlyingThing {
 public:
  void SetupAndShowFlyout(bool isFtux);  // once no window covers the board

 private:
  Routine ShowFlyout(std::string text);

  RoutineHandle flyout_;
};

// A bubble at the event's button. It goes after some seconds, or at a tap anywhere.
struct KeyTip {
  static void Show(SceneObject& at, const std::string& text);
  static void Hide();
};

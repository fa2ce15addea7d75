#pragma once
// The key on the word board, and the bubble in which it says what it is good for.

#include "events/board/FlyingThing.h"

class KeyToRichesTile : public FlyingThing {
 public:
  void SetupAndShowFlyout(bool isFtux);  // once no window covers the board

 private:
  Routine ShowFlyout(std::string text);

  RoutineHandle flyout_;
};

// One at a time. It goes after some seconds, or at a tap anywhere.
struct KeyTip {
  static void Show(SceneObject& at, const std::string& text);
  static void Hide();
};

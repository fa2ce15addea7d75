#pragma once
// What the device's back key does in a scene when nothing else wants it: from the game to the
// lobby, from the lobby out.

#include "app/Steps.h"
#include "engine/scene/Component.h"

class BackButtonSceneController : public Component {
 public:
  // Whether a window is open or waits for its turn: the key then belongs to the windows.
  static inline Lasting<Question<bool>> HasWindows{"BackButtonSceneController.HasWindows"};

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool OnKey(const KeyPress& press);
};

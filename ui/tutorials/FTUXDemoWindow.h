#pragma once
// The window that shows a newcomer how to play. Each kind of game derives its own and puts it on
// its template "FTUXDemoWindow"; the game's tutorial opens it.

#include "engine/scene/Component.h"

class FTUXDemoWindow : public Component {
 public:
  static FTUXDemoWindow* Shown();  // none while none is seen

  void OnEnabled() override;
  void OnDisabled() override;
};

#pragma once
// When a mini-game stands still, and the menu that lets it. Every game asks here before its clock
// runs or a touch counts.

#include "engine/scene/Component.h"

namespace KVQ::Minigames {

// The pause menu or a window is up, or the player is on his way out.
bool IsHeld();
// A wait that stands still meanwhile.
Routine SecondsOfPlay(float seconds);

// From "minigames/frame/PauseMenu". The frame opens it, unless the game listens to OnPauseClicked
// and opens it itself, with buttons of its own.
class MinigamePauseMenu : public Component {
 public:
  Ref<Button> resume, quit;

  static void ToggleCurrent();  // by the pause button or the back key
  static bool LeaveShown();     // of any game, as by its button; false: none is shown
  void Resume();
  void Quit();

  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace KVQ::Minigames

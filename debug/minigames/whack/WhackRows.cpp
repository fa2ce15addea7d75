/*
 * Adds buttons to the minigames page that pause, stop and resume the timer of the whacking
 * minigame.
 */
#include "debug/panel/DebugPage.h"
#include "minigames/whack/WhackUIController.h"

using KVQ::Minigames::Whack::WhackUIController;

// Reads the controller and its menu directly, so both must exist when this is asked.
static bool IsUnpaused() {
  return !WhackUIController::Instance()->pauseMenu->active();
}

static const DebugPage::More onMinigames(kAllGames, "DebugOptions_Minigames", [](DebugRows& rows) {
  constexpr const char* kPaused = "Not while the game is paused.";
  rows.In("Whack-A-Melon Hacks");
  rows.Button("Pause15Seconds", "Pause 15 Seconds", 15, &WhackUIController::PauseHack)
      .Needs(IsUnpaused, kPaused);
  rows.Button("StopTimer", "Stop Timer", 16, &WhackUIController::StopTimerHack)
      .Needs(IsUnpaused, kPaused);
  // Unlike the two buttons above, this one also works while the pause menu is open.
  rows.Button("ResumeTimer", "Resume Timer", 17, &WhackUIController::ResumeTimerHack);
});

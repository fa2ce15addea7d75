#include "debug/panel/DebugPage.h"
#include "minigames/whack/WhackUIController.h"

using KVQ::Minigames::Whack::WhackUIController;

static const DebugPage::More onMinigames(kAllGames, "DebugOptions_Minigames", [](DebugRows& rows) {
  rows.In("Whack-A-Melon Hacks");
  rows.Button("Pause15Seconds", "Pause 15 Seconds", 15, &WhackUIController::PauseHack);
  rows.Button("StopTimer", "Stop Timer", 16, &WhackUIController::StopTimerHack);
  rows.Button("ResumeTimer", "Resume Timer", 17, &WhackUIController::ResumeTimerHack);
});

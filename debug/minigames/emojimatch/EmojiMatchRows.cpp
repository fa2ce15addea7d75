/*
 * Adds three timer buttons for the emoji matching minigame to the minigames page. Each hands a
 * method of EmojiMatchController straight to its row, so no state is kept here.
 */
#include "debug/panel/DebugPage.h"
#include "minigames/emojimatch/EmojiMatchController.h"

static const DebugPage::More onMinigames(kAllGames, "DebugOptions_Minigames", [](DebugRows& rows) {
  rows.In("Emoji Match Hacks");
  rows.Button("EmojiMatchSlowDownTimer", "Slow Down Timer", 20,
              &KVQ::Minigames::EmojiMatch::EmojiMatchController::PauseHack);
  rows.Button("EmojiMatchStopTimer", "Freeze Timer", 21,
              &KVQ::Minigames::EmojiMatch::EmojiMatchController::StopTimerHack);
  rows.Button("EmojiMatchResumeTimer", "Resume Timer", 22,
              &KVQ::Minigames::EmojiMatch::EmojiMatchController::ResumeTimerHack);
});

#include "debug/panel/DebugPage.h"
#include "minigames/emojimatch/EmojiMatchController.h"

using Game = KVQ::Minigames::EmojiMatch::EmojiMatchController;

static const DebugPage::More onMinigames(kAllGames, "DebugOptions_Minigames", [](DebugRows& rows) {
  rows.In("Emoji Match Hacks");
  rows.Button("EmojiMatchSlowDownTimer", "Slow Down Timer", 20, &Game::PauseHack);
  rows.Button("EmojiMatchStopTimer", "Freeze Timer", 21, &Game::StopTimerHack);
  rows.Button("EmojiMatchResumeTimer", "Resume Timer", 22, &Game::ResumeTimerHack);
});

/*
 * Carries the debug panel's level commands to the running phrase game and writes the state of the
 * current level as rich text. The three commands share one gate, which needs both the game scene
 * and a live SWQGameplayController; the text needs only the controller.
 */
#include "games/phrases/SWQGameplayBehavior.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/DebugHooks.h"
#include "engine/data/Log.h"
#include "games/phrases/level/SWQPlayer.h"
#include "games/phrases/play/SWQGameplayController.h"

static void InGame(void (SWQGameplayController::*hack)()) {
  // The controller is tested before the member pointer is called on it. A command given elsewhere
  // only logs a line and leaves the panel open, since hidePanel runs after the command.
  if (MetaGame().getActiveSceneType() != SceneType::Game || !SWQGameplayController::Instance())
    return Log::Info("Option works only in-game.");
  (SWQGameplayController::Instance()->*hack)();
  DebugHooks::Get().hidePanel.Run();
}

void SWQHackBehavior::Hack_CompleteLevelBehavior() {
  InGame(&SWQGameplayController::Hack_CompleteLevel);
}

void SWQHackBehavior::Hack_CompleteChapterBehavior() {
  InGame(&SWQGameplayController::Hack_CompleteChapter);
}

void SWQHackBehavior::Hack_RestartLevel() {
  InGame(&SWQGameplayController::Hack_RestartLevel);
}

void SWQHackBehavior::AppendGameLevelInfo(std::string& text) const {
  if (!SWQGameplayController::Instance()) {
    text += "NO DATA WHILE NOT IN GAMEPLAY\n";
    return;
  }
  // A reference, so the values are those of the level at this moment.
  const SWQGameplayState& game = SWQGameplayController::Instance()->currentGame;
  text += "<b>General Info</b>\n";
  text += Format("Success %: <b>{0}</b>\n\n",
                 SWQPlayer::Instance()->SuccessPercentageStandardModeString());
  text += Format("<b>Current Level Info [Level <b>{0}</b>]</b>\n", MetaGame().PlayerLevel());
  text += Format("Id: <b>{0}</b>\n", game.levelData.id);
  text += Format("Phrase: <b>{0}</b>\n", game.levelData.phrase);
  text += Format("Clue: <b>{0}</b>\n", game.levelData.clue);
  text += Format("Retries for this level: <b>{0}</b>\n", game.retryAttempts);
}

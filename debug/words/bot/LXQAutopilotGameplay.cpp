/*
 * Plays levels for the autopilot by granting words, then tells AutopilotManager which buttons lead
 * to the next level. OnSceneLoaded looks up the pan and subscribes to the level's completion, and
 * OnSceneUnloaded undoes both. IsExecutable reports whether the game scene is up and the pan can
 * be reached, and RunAction grants a single word. HandleLevelComplete queues the way onward unless
 * the run has reached its end.
 */
#include "debug/words/bot/LXQAutopilotGameplay.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "debug/bot/AutopilotManager.h"
#include "debug/bot/AutopilotTools.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/input/Pan.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"

namespace quorvale::Autopilot {

static const LXQAutopilotGameplay::Entry<LXQAutopilotGameplay> entry(Games{
    GameId::Lexomire, GameId::Emberlin, GameId::Savorleaf, GameId::Groveline});
static const LXQAutopilotGameplay::Entry<PKQAutopilotGameplay> pocketEntry(Games{
    GameId::Pocketril});

void LXQAutopilotGameplay::OnStart() {
  LevelsToTest = AutopilotManager::defaultLevels;
}

void LXQAutopilotGameplay::OnSceneLoaded(SceneType sceneType) {
  // Remembered for OnSceneUnloaded, which must remove the handler only if this scene added it.
  onGameScene = sceneType == SceneType::Game;
  if (!onGameScene) return;
  pan = Pan::instance();
  if (MainController* const flow = MainController::instance())
    flow->onLevelComplete.AddOnce(this, &LXQAutopilotGameplay::HandleLevelComplete);
}

void LXQAutopilotGameplay::OnSceneUnloaded(SceneType) {
  pan = nullptr;
  MainController* const flow = MainController::instance();
  // AddOnce covers one completion, but a scene that is left before its level ends would still hold
  // the handler.
  if (onGameScene && flow)
    flow->onLevelComplete.Remove(this, &LXQAutopilotGameplay::HandleLevelComplete);
}

bool LXQAutopilotGameplay::IsExecutable() {
  return onGameScene && !Wanders() && IsPanEnabled();
}

bool LXQAutopilotGameplay::IsPanEnabled() const {
  // The ray is cast at the pan's centre, so the pan counts as enabled only if it can be hit there.
  return pan && AutopilotTools::RaycastOnPosition(pan->object(), pan->centerPoint->worldPosition());
}

void LXQAutopilotGameplay::RunAction() {
  if (WordRegion* const board = WordRegion::instance()) board->Hack_GrantWord();
}

static std::vector<std::string> WayToNextLevel() {
  const std::string next = "LXQ_Button_Green_Continue";
  const int level = App::Player()->level();
  const bool inPack = PlayingLevel::CurrentGameplayMode() == GameplayMode::CategoryPacks;
  // A finished book is tested before a finished chapter, because its way has a further screen and
  // needs the continue button twice.
  if (!inPack && ChapterBookLogic::ShowBookComplete(level))
    return {next, "Button_BookSelected_TapToContinue", next};
  const auto* const packs = inPack ? LevelHooks::Get().categoryPacks() : nullptr;
  // In a pack, the pack decides whether a chapter is complete. Outside one, or if the hook gives
  // none, the player's level decides.
  const bool chapter =
      packs ? packs->chapterComplete() : ChapterBookLogic::ShowChapterComplete(level);
  return {chapter ? "ChapterClear_collect_button" : "click_to_continue", next};
}

void LXQAutopilotGameplay::HandleLevelComplete() {
  AutopilotManager& bot = *AutopilotManager::Instance();
  // Runs before the early return, so that what was ignored after the last level does not linger
  // when no new instruction follows.
  bot.ClearIgnore();
  if (BeyondLevelsToTest() || PlayerHooks::Get().playingDailyChallenge()) return;
  bot.AddIgnore("ChapterBookProgressBarFrame", false);
  bot.AddInstruction(WayToNextLevel(), true);
}

}  // namespace quorvale::Autopilot

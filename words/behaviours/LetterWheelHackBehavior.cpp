/*
 * Finishes levels on demand and writes a level's data as text. The chapter action only moves to
 * the last level and then reuses the level action, while AppendGameLevelInfo writes the common
 * lines and leaves the rest to the AppendWords of the derived class.
 */
#include "words/behaviours/LetterWheelHackBehavior.h"

#include "app/behavior/BehaviorHooks.h"
#include "app/support/DebugHooks.h"
#include "engine/data/Json.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

void LetterWheelHackBehavior::Hack_CompleteLevelBehavior() {
  WordRegion* const board = WordRegion::instance();
  MainController* const flow = MainController::instance();
  // Both are needed, so this is checked before the panel is hidden or the board changed.
  if (!board || !flow) return;
  DebugHooks::Get().hidePanel.Run();
  board->Hack_CompleteLevel();
  // A daily challenge ends by itself.
  if (PlayerHooks::Get().playingDailyChallenge()) return;
  board->ClearLevelProgress();
  flow->OnComplete();
}

void LetterWheelHackBehavior::Hack_CompleteChapterBehavior() {
  if (MainController* const flow = MainController::instance())
    flow->Hack_SetLevelToLastLevelOfChapter();
  // Without a controller this returns early too, so nothing is completed.
  Hack_CompleteLevelBehavior();
}

std::string LetterWheelHackBehavior::AsList(const std::vector<std::string>& words) {
  return JsonList(words).Write();
}

void LetterWheelHackBehavior::AppendGameLevelInfo(std::string& text) const {
  const MainController* const flow = MainController::instance();
  if (!flow) {
    text += "MainController not present.";
    return;
  }
  auto level = flow->GetCurrentGameLevel();
  // A category pack replaces the controller's level, even with none; the check below covers both
  // sources.
  if (BehaviorHooks::Get().playingCategoryPack()) level = PlayingLevel::GetCategoryLevel();
  if (!level) return;
  text += Format(
      "Tracking Name: <b>{0}</b>\n"
      "Level Name: <b>{1}</b>\n\n"
      "Word: <color=#F2240D>{2}</color>\n",
      level->baseWord(), level->levelName(), level->word);
  AppendWords(*level, text);
}

/*
 * Holds the debug actions of games that bring none of their own: they report that nothing is
 * implemented, except that a level set by hand is passed on to the steps of BehaviorHooks.
 */
#include "app/behavior/HackBehavior.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/support/DebugHooks.h"
#include "engine/data/Log.h"

void HackBehavior::Hack_CompleteLevelBehavior() {
  Log::Error("Complete Level Hack Not Implemented");
}

void HackBehavior::Hack_CompleteChapterBehavior() {
  Log::Error("Complete Chapter Hack Not Implemented");
}

void HackBehavior::Hack_RestartLevel() {
  Log::Error("Restart Level Hack Not Implemented");
}

void HackBehavior::Hack_OnLevelChanged() {
  // An override that leaves this out keeps those steps from running.
  BehaviorHooks::Get().levelChangedByHand.Run();
}

void HackBehavior::SetInfinityMode(bool) {
  DebugHooks::Get().showMessage.Run(
      Concat("Infinite Freeplay debug button not implemented for ", NameOf(App::Game())), 3);
}

void HackBehavior::AppendGameLevelInfo(std::string&) const {
  // The text stays as it was, so the caller can still show what it has gathered.
  Log::Warning("trying to append game level info but no behavior has been specified for this game");
}

void HackBehavior::AppendCategoriesInfo(std::string&) const {
  Log::Warning("trying to append categories info but no behavior has been specified for this game");
}

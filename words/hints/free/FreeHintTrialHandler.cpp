/*
 * Grants free regular hints by level alone, without an allowance that could run out. Eligibility
 * is worked out afresh from the player's level at each question. When the hint button starts, a
 * routine waits for a clear screen and then attaches a popup on two particular levels; used hints
 * are only counted.
 */
#include "words/hints/free/FreeHintTrialHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/PlayerHooks.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "ui/windows/OneAtATime.h"
#include "words/flow/MainController.h"
#include "words/hints/FreeHintEcon.h"
#include "words/hints/WGHintButton.h"

DESCRIBE(FreeHintTrialHandler, Component) {}

// The final level itself is no longer free: with 10, levels up to 9 are.
bool FreeHintTrialHandler::freeHintEligable() const {
  // A negative final level is below every player's.
  return MetaGame().SupportsFreeHints() && !PlayerHooks::Get().playingDailyChallenge() &&
         MetaGame().PlayerLevel() < App::getGameEcon()->freeHintFinalLevel;
}

void FreeHintTrialHandler::DoButtonStartBehavior(WGHintButton* hButton) {
  StartRoutine(ShowTooltip(hButton));
}

static std::string Tooltip() {
  const FreeHintEcon& econ = FreeHintEcon::Get();
  const int level = MetaGame().PlayerLevel();
  std::string text;
  if (level == econ.freeHintInitialTooltip)
    text = Localization::Localize("free_hints_until_level_x", "Hints are free until Level {0}");
  else if (level == econ.freeHintEndingTooltip)
    text = Localization::Localize("free_hints_trial_ends_at_level_x",
                                  "Free Hints Trial ends at Level {0}");
  // On other levels the text is empty and stays so, which tells ShowTooltip to show nothing.
  return Format(text, App::getGameEcon()->freeHintFinalLevel);
}

Routine FreeHintTrialHandler::ShowTooltip(Ref<WGHintButton> button) {
  co_await While([] { return OneAtATime::IsCovered(); });
  const std::string text = Tooltip();
  // The button may have gone during the wait.
  if (button && !text.empty()) button->SetPopup(text);
}

void FreeHintTrialHandler::OnMyFreeHintUsed() {
  if (MainController* const flow = MainController::instance())
    flow->SetTrialHintsUsed(flow->TrialHintsUsed() + 1);
}

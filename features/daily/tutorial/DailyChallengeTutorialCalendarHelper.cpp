/*
 * Runs two spotlights one after the other while the calendar is up, each moved on by its "got it"
 * button. Enabling starts a short timer, but only while the tutorial is active, and the second
 * button reports the finish to the manager. Being disabled before that counts as leaving early and
 * is reported as an abort.
 */
#include "features/daily/tutorial/DailyChallengeTutorialCalendarHelper.h"

#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"

DESCRIBE(DailyChallengeTutorialCalendarHelper, Component) {
  REQUIRED(zooTilesFocus, previousChallengeFocus);
}

void DailyChallengeTutorialCalendarHelper::OnEnabled() {
  constexpr float kWindowStands = 0.4f;  // seconds
  if (DailyChallengeTutorialManager::IsActive())
    After(kWindowStands, "begin", {this, &DailyChallengeTutorialCalendarHelper::ShowZooTiles});
}

// Below the tiles: they stand at the top of the screen.
void DailyChallengeTutorialCalendarHelper::ShowZooTiles() {
  spotlight_.Show(
      {zooTilesFocus}, zooTilesFocus,
      {.text = Localization::Localize("dc_ftux_calendar1",
                                      "Play twice a day to collect coin rewards and ZOO TILES!"),
       .topToolTip = false,
       .offset = {0, -130},
       .showGotItButton = true,
       .gotItCallback = {this, &DailyChallengeTutorialCalendarHelper::ShowPreviousChallenges}});
}

void DailyChallengeTutorialCalendarHelper::ShowPreviousChallenges() {
  spotlight_.Close();
  // The earlier days stand lifted in this step, so their buttons are switched off lest a tap on
  // one break into the lesson. Finish and OnDisabled both switch them on again.
  SetDaysClickable(false);
  spotlight_.Show(
      {previousChallengeFocus}, previousChallengeFocus,
      {.text = Localization::Localize("dc_ftux_calendar2",
                                      "You can play previous challenges to earn all your STARS!"),
       .topToolTip = false,
       .offset = {0, -240},
       .showGotItButton = true,
       .gotItCallback = {this, &DailyChallengeTutorialCalendarHelper::Finish}});
}

void DailyChallengeTutorialCalendarHelper::Finish() {
  SetDaysClickable(true);
  spotlight_.Close();
  // This clears TutorialActive, so the OnDisabled that comes when the window closes returns early
  // and does not write kBegun over the stored kFinished.
  DailyChallengeTutorialManager::Instance()->HandlePreviousChallengesPrompted();
}

void DailyChallengeTutorialCalendarHelper::SetDaysClickable(bool clickable) {
  if (!previousChallengeFocus) return;
  for (Button* const day : previousChallengeFocus->GetAllBelow<Button>(true))
    day->SetInteractable(clickable);
}

// The player has left before its end.
void DailyChallengeTutorialCalendarHelper::OnDisabled() {
  CancelTimers();
  auto* const tutorial = DailyChallengeTutorialManager::Instance();
  if (!tutorial || !tutorial->TutorialActive) return;
  SetDaysClickable(true);
  spotlight_.Close(true);
  tutorial->HandleGameplayTutorialAborted();
}

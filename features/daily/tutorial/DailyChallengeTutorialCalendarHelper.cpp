#include "features/daily/tutorial/DailyChallengeTutorialCalendarHelper.h"

#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"

using This = DailyChallengeTutorialCalendarHelper;
static const auto described =
    Describe<This, Component>("DailyChallengeTutorialCalendarHelper")
        .Required("zooTilesFocus", &This::zooTilesFocus)
        .Required("previousChallengeFocus", &This::previousChallengeFocus);

void This::OnEnabled() {
  constexpr float kWindowStands = 0.4f;  // seconds
  if (DailyChallengeTutorialManager::IsActive())
    After(kWindowStands, "begin", {this, &This::ShowZooTiles});
}

// Below the tiles: they stand at the top of the screen.
void This::ShowZooTiles() {
  spotlight_.Show(
      {zooTilesFocus}, zooTilesFocus,
      {.text = Localization::Localize("dc_ftux_calendar1",
                                      "Play twice a day to collect coin rewards and ZOO TILES!"),
       .topToolTip = false,
       .offset = {0, -130},
       .showGotItButton = true,
       .gotItCallback = {this, &This::ShowPreviousChallenges}});
}

void This::ShowPreviousChallenges() {
  spotlight_.Close();
  SetDaysClickable(false);
  spotlight_.Show(
      {previousChallengeFocus}, previousChallengeFocus,
      {.text = Localization::Localize("dc_ftux_calendar2",
                                      "You can play previous challenges to earn all your STARS!"),
       .topToolTip = false,
       .offset = {0, -240},
       .showGotItButton = true,
       .gotItCallback = {this, &This::Finish}});
}

void This::Finish() {
  SetDaysClickable(true);
  spotlight_.Close();
  DailyChallengeTutorialManager::Instance()->HandlePreviousChallengesPrompted();
}

void This::SetDaysClickable(bool clickable) {
  if (!previousChallengeFocus) return;
  for (Button* const day : previousChallengeFocus->GetAllBelow<Button>(true))
    day->SetInteractable(clickable);
}

// The player has left before its end.
void This::OnDisabled() {
  CancelTimers();
  auto* const tutorial = DailyChallengeTutorialManager::Instance();
  if (!tutorial || !tutorial->TutorialActive) return;
  SetDaysClickable(true);
  spotlight_.Close(true);
  tutorial->HandleGameplayTutorialAborted();
}

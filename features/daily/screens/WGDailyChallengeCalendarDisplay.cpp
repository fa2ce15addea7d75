/*
 * Runs the daily challenge's month calendar: it fills the days up to today with their stars,
 * tracks the chosen day and invites the player to replay an earlier one. Enabling, a data update
 * and a refresh all lead through ShowToday to Setup, which builds the month and then selects a
 * day. Select writes that day to the manager's shared Status and updates the two phase buttons.
 * The tooltip's delay and its closing share one named timer.
 */
#include "features/daily/screens/WGDailyChallengeCalendarDisplay.h"

#include "app/NotificationCenter.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Grid.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/screens/WGDailyChallengeCalendarDayDisplay.h"
#include "features/daily/screens/WGDailyChallengePhaseBtn.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "ui/popups/DynamicToolTip.h"

#include <algorithm>

DESCRIBE(WGDailyChallengeCalendarDisplay, PanelryCalendarDisplay) {
  REQUIRED(morningButton, eveningButton);
  FUNCTIONS(RefreshDailyChallengeCalendar);
  Function(WGDailyChallengeManager::DAILY_CHALLENGE_DATA_UPDATE,
           &WGDailyChallengeCalendarDisplay::ShowToday);
}

void WGDailyChallengeCalendarDisplay::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "RefreshDailyChallengeCalendar");
  NotificationCenter::DefaultCenter()->AddObserver(
      this, WGDailyChallengeManager::DAILY_CHALLENGE_DATA_UPDATE);
}

void WGDailyChallengeCalendarDisplay::OnEnabled() {
  ShowToday();
  NotificationCenter::DefaultCenter()->PostNotification(this, "HandleTooltipReadyToShow");
}

// ---- the month ----

void WGDailyChallengeCalendarDisplay::RefreshDailyChallengeCalendar() {
  // Comes before ShowToday, which draws from the history the manager holds.
  WGDailyChallengeManager::Instance()->CheckAndHandleRollover();
  ShowToday();
}

// Not while it is closed: choosing a day would change what is being played.
void WGDailyChallengeCalendarDisplay::ShowToday() {
  const DateTime now = DateTimeCheat::Now();
  if (object()->activeInTree() && !WGDailyChallengeManager::PlayingChallenge())
    Setup(now.month(), now.year(), true);
}

void WGDailyChallengeCalendarDisplay::Setup(int month, int year, bool selectToday) {
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  // Set before the rest, as it bounds the days filled below and those OnDayClicked accepts.
  manager.Status.todayOnCalendar = DateTimeCheat::Now().day();
  manager.Status.playingMonth = DateTimeCheat::Now().month();
  PanelryCalendarDisplay::Setup(month, year, selectToday);

  const int days = DateTime::DaysInMonth(year, month);
  // Counts the weeks the month touches, rounding up: a first weekday of 6 with 31 days gives (6 +
  // 31 + 6) / 7 = 6 rows, and weekday 0 with 28 days gives 4.
  FitWeeks((static_cast<int>(DateTime(year, month, 1).dayOfWeek()) + days + 6) / 7);
  for (int day = 1; day <= manager.Status.todayOnCalendar; ++day)
    CellOf(day)->SetupDayDisplay(manager.MonthHistory.Day(day));
  // The clamp keeps the choice on a day that has been filled in: on the 12th, 0 becomes 1 and 31
  // becomes 12.
  Select(*CellOf(std::clamp(manager.DayPlayed(), 1, manager.Status.todayOnCalendar)));
}

void WGDailyChallengeCalendarDisplay::FitWeeks(int weeks) {
  Grid& grid = *dayGrid->Get<Grid>();
  // Short months are sized as if they had five rows, so their cells don't grow taller.
  const auto rows = static_cast<float>(std::max(weeks, 5));
  // There is one gap fewer than rows, hence the extra spacing added first. A height of 500 with
  // gaps of 10 and five rows gives 510 / 5 - 10 = 92, and 5 * 92 + 4 * 10 is 500 again.
  grid.SetCell({grid.cell().x, (dayGrid->height() + grid.spacing().y) / rows - grid.spacing().y});
}

// Gives null for a day the built month lacks. The callers here dereference the result at once, so
// they must pass a day of that month.
WGDailyChallengeCalendarDayDisplay* WGDailyChallengeCalendarDisplay::CellOf(int day) const {
  for (PanelryCalendarDayDisplay* const cell : instantiatedDays)
    if (!cell->IsPlaceholder && cell->Day == day)
      return static_cast<WGDailyChallengeCalendarDayDisplay*>(cell);
  return nullptr;
}

// ---- the chosen day ----

void WGDailyChallengeCalendarDisplay::OnDayClicked(PanelryCalendarDayDisplay* day) {
  // Days still to come can't be chosen.
  if (!day || day->Day > WGDailyChallengeManager::Instance()->Status.todayOnCalendar) return;
  if (WGDailyChallengeManager::PlayingChallenge()) return;  // one of its levels is loading
  OnCloseTooltip();
  Select(*static_cast<WGDailyChallengeCalendarDayDisplay*>(day));
}

void WGDailyChallengeCalendarDisplay::Select(WGDailyChallengeCalendarDayDisplay& day) {
  WGDailyChallengeManager::Instance()->Status.playingDay = day.Day;
  monthText->SetText(Concat(WGDailyChallengeManagerHelper::GetLocMonth(day.Month), " ", day.Day));
  // The old outline goes before the new one comes, so choosing the same day twice leaves it
  // outlined.
  if (lastClickedDay) lastClickedDay->ResetUI();
  lastClickedDay = &day;
  day.Select();
  const bool today = day.Day == WGDailyChallengeManager::Instance()->Status.todayOnCalendar;
  for (WGDailyChallengePhaseBtn* const button : {morningButton, eveningButton})
    today ? button->UpdateUIForTodaysChallenge() : button->UpdateUIForPreviousChallenge(day.Day);
}

// ---- the invitation to play a day again ----

void WGDailyChallengeCalendarDisplay::HandleTooltipShowing() {
  // Drops a tooltip or a pending delay from an earlier call, so that the three seconds start
  // afresh.
  OnCloseTooltip();
  After(3, "tooltip", {this, &WGDailyChallengeCalendarDisplay::ShowTooltip});
}

void WGDailyChallengeCalendarDisplay::ShowTooltip() {
  constexpr float kSeconds = 5;
  const WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  // An offset from today, where 0 means there is no day to point at: on the 12th, -3 puts the
  // tooltip on the 9th.
  const int distance = manager.GetMatchingDayDistance();
  if (distance == 0) return;
  tooltip =
      DynamicToolTip::Show(CellOf(manager.Status.todayOnCalendar + distance)->object(),
                           {.text = Localization::Localize("tap_to_replay_previous_challenges",
                                                           "Tap to replay previous challenges!"),
                            .topToolTip = false,  // no day below it is left to play again
                            .displayDuration = kSeconds,
                            .inOneLine = true,
                            .viewport = PopupViewportSettings{0, 1, 0.025f, 0.95f}});
  if (!tooltip) return;
  constexpr Color kMint = Color::Hex(0x6fdcc0);  // to be seen on the card and on days of any colour
  for (Image* const part : tooltip->object()->GetAllBelow<Image>(true)) part->SetColor(kMint);
  WGDailyChallengeV2Popup::CatchNextTap({this, &WGDailyChallengeCalendarDisplay::OnCloseTooltip});
  // Reuses the timer name, so a tap that closes the tooltip early also cancels this call.
  After(kSeconds, "tooltip", {this, &WGDailyChallengeCalendarDisplay::OnCloseTooltip});
}

void WGDailyChallengeCalendarDisplay::OnCloseTooltip() {
  // Needed even with no tooltip up: choosing a day within the three seconds calls off the one
  // still to come.
  CancelTimer("tooltip");
  if (tooltip) tooltip->object()->Destroy();
  // An empty action takes back the tap handler that ShowTooltip set.
  WGDailyChallengeV2Popup::CatchNextTap({});
}

/*
 * Fills a fixed grid of day cells for one month and lets a click move the chosen look to another
 * day. Enabling and turning the month both end in Setup, which makes the cells on its first run
 * and afterwards only fills them anew. The choice lives only in the look of the cells, so a new
 * Setup forgets it.
 */
#include "common/lists/PanelryCalendarDisplay.h"

#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/lists/PanelryCalendarDayDisplay.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(PanelryCalendarDisplay, Component) {
  REQUIRED(dayMoldkit, dayGrid, monthText);
  FIELDS(weeksToDisplay);
  FUNCTIONS(PrevMonth, NextMonth);
}

void PanelryCalendarDisplay::OnEnabled() {
  const DateTime now = DateTimeCheat::Now();
  currentMonth_ = now.month();
  currentYear_ = now.year();
  Setup(currentMonth_, currentYear_, true);
}

std::string PanelryCalendarDisplay::MonthName(int month) const {
  return DateNames::English().months[month - 1];
}

void PanelryCalendarDisplay::InstantiateDayMoldkits() {
  for (int i = 0; i < DaysInGrid(); ++i) {
    SceneObject* const copy = SceneObject::Copy(dayMoldkit, dayGrid);
    copy->SetName(TwoDigits(i) + "_instanced");
    auto* const day = copy->Get<PanelryCalendarDayDisplay>();
    day->OnClicked.Add(this, &PanelryCalendarDisplay::OnDayClicked);
    instantiatedDays.push_back(day);
  }
}

void PanelryCalendarDisplay::Setup(int month, int year, bool selectToday) {
  if (instantiatedDays.empty()) InstantiateDayMoldkits();
  monthText->SetText(Concat(ToUpper(MonthName(month)), " ", year));

  const int first = static_cast<int>(DateTime(year, month, 1).dayOfWeek());
  const int days = DateTime::DaysInMonth(year, month);
  for (int i = 0; i < std::ssize(instantiatedDays); ++i) {
    PanelryCalendarDayDisplay& cell = *instantiatedDays[i];
    // For a month of 30 days that begins on a Wednesday, first is 3: cells 0 to 2 are
    // placeholders, cell 3 is day 1, cell 32 is day 30 and the rest are switched off.
    const int day = i - first + 1;
    if (day < 1) {
      cell.SetupAsGridPlaceholder();
    } else if (day <= days) {
      cell.Setup(day, month, year, selectToday);
    } else {
      cell.SetupAsInactive();
    }
  }
}

void PanelryCalendarDisplay::OnDayClicked(PanelryCalendarDayDisplay* dayClicked) {
  // False takes the chosen look from today as well, so that only the clicked day has it.
  for (const auto& day : instantiatedDays) day->Deselect(false);
  dayClicked->Select();
}

void PanelryCalendarDisplay::Turn(int months) {
  // Going by whole months carries over the year: December and one more is January of the next.
  const DateTime month = DateTime(currentYear_, currentMonth_, 1).AddMonths(months);
  currentMonth_ = month.month();
  currentYear_ = month.year();
  Setup(currentMonth_, currentYear_, true);
}

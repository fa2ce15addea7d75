/*
 * Gives a day cell its look by comparing its date with today, and hands the cell itself to whoever
 * listens for clicks. Setup fills in the date and then lets Deselect choose the look, while Select
 * puts the present look on the day whatever its date. Cells without a day are marked as
 * placeholders, which ignore both Deselect and clicks.
 */
#include "common/lists/PanelryCalendarDayDisplay.h"

#include "app/support/DateTimeCheat.h"
#include "common/Extensions.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(PanelryCalendarDayDisplay, MyButton) {
  REQUIRED(dayText);
  FIELDS(bg_past, bg_present, bg_future);
}

void PanelryCalendarDayDisplay::Show(SceneObject* background, bool withNumber) {
  ShowOnly(background, {bg_past, bg_present, bg_future});
  dayText->object()->SetActive(withNumber);
}

void PanelryCalendarDayDisplay::SetupAsInactive() {
  object()->SetActive(false);
  IsPlaceholder = true;
}

void PanelryCalendarDayDisplay::SetupAsGridPlaceholder() {
  object()->SetActive(true);
  IsPlaceholder = true;
  Show(nullptr, false);
}

void PanelryCalendarDayDisplay::Setup(int day, int month, int year, bool selectCurrentDate) {
  object()->SetActive(true);
  // Cleared before Deselect below, which leaves placeholders as they are.
  IsPlaceholder = false;
  Day = day;
  Month = month;
  Year = year;
  dayText->SetText(ToText(day));
  Deselect(selectCurrentDate);
}

void PanelryCalendarDayDisplay::SetupAsFuture() {
  Show(bg_future, true);
}

void PanelryCalendarDayDisplay::Deselect(bool selectCurrentDate) {
  if (IsPlaceholder) return;
  const DateTime date(Year, Month, Day), today = DateTimeCheat::Today();
  if (date < today) return SetupAsPast();
  // Without selectCurrentDate, today falls through to the future look.
  if (date == today && selectCurrentDate) return SetupAsPresent();
  SetupAsFuture();
}

void PanelryCalendarDayDisplay::OnButtonClick() {
  if (IsPlaceholder) return;
  MyButton::OnButtonClick();
  OnClicked(this);
}

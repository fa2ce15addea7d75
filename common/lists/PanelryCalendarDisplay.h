#pragma once
// A month as a grid of days, Sunday first. It opens at this month with today chosen; a click
// chooses another day.

#include "engine/scene/Component.h"

#include <string>
#include <vector>

class PanelryCalendarDayDisplay;

class PanelryCalendarDisplay : public Component {
 public:
  SceneObject* dayMoldkit = nullptr;  // with a PanelryCalendarDayDisplay
  Ref<SceneObject> dayGrid;
  Ref<Label> monthText;
  int weeksToDisplay = 6;

  int DaysInGrid() const { return weeksToDisplay * 7; }
  int currentMonth() const { return currentMonth_; }  // Nothing calls this yet. 1 to 12.
  int currentYear() const { return currentYear_; }    // Nothing calls this yet.

  virtual void Setup(int month, int year, bool selectToday);
  virtual void OnDayClicked(PanelryCalendarDayDisplay* dayClicked);
  void PrevMonth() { Turn(-1); }  // Nothing calls this yet.
  void NextMonth() { Turn(1); }   // Nothing calls this yet.

  void OnEnabled() override;

 protected:
  // In English; calendars that the player reads translate it.
  virtual std::string MonthName(int month) const;
  virtual void InstantiateDayMoldkits();

  std::vector<Ref<PanelryCalendarDayDisplay>> instantiatedDays;

 private:
  void Turn(int months);

  int currentMonth_ = -1, currentYear_ = -1;
};

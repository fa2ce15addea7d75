#pragma once
// This month with the stars of each day. The player chooses today or an earlier day, and the two
// buttons below offer its challenges. After a level it points at a day that could be better.

#include "common/lists/PanelryCalendarDisplay.h"

class DynamicToolTip;
class WGDailyChallengeCalendarDayDisplay;
class WGDailyChallengePhaseBtn;

class WGDailyChallengeCalendarDisplay : public PanelryCalendarDisplay {
 public:
  Ref<WGDailyChallengePhaseBtn> morningButton, eveningButton;

  void Setup(int month, int year, bool selectToday) override;
  void OnDayClicked(PanelryCalendarDayDisplay* day) override;
  void RefreshDailyChallengeCalendar();
  void ShowToday();  // this month as it stands now

  void HandleTooltipShowing();
  void OnCloseTooltip();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override { OnCloseTooltip(); }

 private:
  WGDailyChallengeCalendarDayDisplay* CellOf(int day) const;
  void FitWeeks(int weeks);
  void Select(WGDailyChallengeCalendarDayDisplay& day);
  void ShowTooltip();

  Ref<WGDailyChallengeCalendarDayDisplay> lastClickedDay;
  Ref<DynamicToolTip> tooltip;
};

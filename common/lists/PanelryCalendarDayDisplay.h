#pragma once
// One day in a PanelryCalendarDisplay: past, chosen or still to come, or an empty place.

#include "common/controls/MyButton.h"

class PanelryCalendarDayDisplay : public MyButton {
 public:
  Ref<Label> dayText;
  Ref<SceneObject> bg_past, bg_present, bg_future;  // each may be missing
  Event<PanelryCalendarDayDisplay*> OnClicked;

  bool IsPlaceholder = true;
  int Day = -1, Month = -1, Year = -1;

  virtual void SetupAsInactive();
  virtual void SetupAsGridPlaceholder();  // takes its place in the grid, but shows nothing
  virtual void Setup(int day, int month, int year, bool selectCurrentDate);
  virtual void SetupAsPast() { Show(bg_past, false); }
  virtual void SetupAsPresent() { Show(bg_present, true); }
  virtual void SetupAsFuture();
  virtual void Select() { SetupAsPresent(); }
  virtual void Deselect(bool selectCurrentDate);  // today may stay chosen

  void OnButtonClick() override;

 protected:
  void Show(SceneObject* background, bool withNumber);
};

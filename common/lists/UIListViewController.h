#pragma once
// Base of lists whose rows are ordinary objects: club members, leaderboards. Rows are made and
// filled one a frame (a few, where frames are slow), so that a long list does not hold up the game.
// A subclass sets `curr_total`, says what a row is made from and how row N is filled, and calls
// UpdateMembersGrid after each change of its data. For very long lists see RecyclingList.

#include "engine/scene/Component.h"

#include <vector>

class UIListViewController : public Component {
 public:
  int curr_total = 0;                             // rows wanted
  Ref<SceneObject> gridRootTransform;             // parent of the rows
  std::vector<Ref<SceneObject>> memberGridItems;  // the rows; more than wanted may be there
  Event<bool> OnToggleLoadingUI;                  // show or hide a sign that it is loading
  Event<bool> OnFinishedUIUpdate;                 // rows were missing and have been made
  Event<bool> OnFinishedUISetup;                  // all rows have been filled anew

  void UpdateMembersGrid();
  void StopSteplines();  // before the data behind the rows is replaced

  void OnDisabled() override;

 protected:
  virtual SceneObject* GetMemberItemMoldkit() = 0;
  virtual void SetupGridItem(int index);
  void ToggleLoadingPopup(bool state);

 private:
  Routine CreateRows();
  Routine RefreshRows();

  RoutineHandle creating_, populating_;
  bool loading_ = false;  // the sign is shown
};

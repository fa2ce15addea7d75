/*
 * Spreads the making and filling of rows over frames with two coroutines. UpdateMembersGrid picks
 * CreateRows when rows are missing, else RefreshRows. Both raise the loading sign, pass row after
 * row to the subclass's SetupGridItem, then send their own finishing event and lower the sign.
 */
#include "common/lists/UIListViewController.h"

#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <cmath>

DESCRIBE(UIListViewController, Component) {
  REQUIRED(gridRootTransform);
}

void UIListViewController::UpdateMembersGrid() {
  if (!object()->activeInTree()) return Log::Warning("can't update members grid: not active!");
  // A CreateRows under way is left to run: it reads curr_total anew at every row, so a raised
  // total is still reached.
  if (std::ssize(memberGridItems) < curr_total) {
    if (!creating_.running()) creating_ = StartRoutine(CreateRows());
  } else if (!creating_.running() && !populating_.running()) {
    populating_ = StartRoutine(RefreshRows());
  }
}

// More where frames are slow, or a list would take many seconds.
static int RowsAFrame() {
  constexpr int kMost = 4;
  // At 60 frames a second this gives 1, at 20 it gives 3, at 10 the 6 is cut to 4.
  return std::clamp(static_cast<int>(std::lround(Time::delta() * 60)), 1, kMost);
}

Routine UIListViewController::CreateRows() {
  ToggleLoadingPopup(true);
  for (int i = 0; i < curr_total; ++i) {
    if (i == std::ssize(memberGridItems)) memberGridItems.emplace_back();
    Ref<SceneObject>& row = memberGridItems[i];
    const bool isNew = !row;
    if (isNew) {
      row = SceneObject::Copy(GetMemberItemMoldkit(), gridRootTransform);
      if (!row) break;
      row->SetLayer(gridRootTransform->layer());
    }
    SetupGridItem(i);
    // Rows that were there already are refilled without waiting.
    if (isNew && i % RowsAFrame() == 0) co_await NextFrame();
  }
  OnFinishedUIUpdate(true);
  ToggleLoadingPopup(false);
}

Routine UIListViewController::RefreshRows() {
  ToggleLoadingPopup(true);
  // This also passes rows beyond curr_total, so SetupGridItem must cope with such an index.
  for (int i = 0; i < std::ssize(memberGridItems); ++i) {
    if (!memberGridItems[i]) continue;
    SetupGridItem(i);
    if (i % RowsAFrame() == 0) co_await NextFrame();
  }
  OnFinishedUISetup(true);
  ToggleLoadingPopup(false);
}

void UIListViewController::SetupGridItem(int) {
  Log::Error("Base SetupGridItemCalled");
}

void UIListViewController::ToggleLoadingPopup(bool state) {
  loading_ = state;
  if (OnToggleLoadingUI.empty()) Log::Warning("No Loading Action");
  OnToggleLoadingUI(state);
}

void UIListViewController::StopSteplines() {
  creating_.Stop();
  populating_.Stop();
}

void UIListViewController::OnDisabled() {
  // A routine that was stopped midway never reaches its own call that lowers the sign.
  if (loading_) ToggleLoadingPopup(false);
}

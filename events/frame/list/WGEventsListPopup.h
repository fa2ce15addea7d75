#pragma once
// The list of the events that are running, a row each. The event buttons and the feature menu open
// it; it gives way to an event's own window, and comes back after that.

#include "engine/scene/Component.h"

class WGEventsListPopup : public Component {
 public:
  Ref<Label> titleText;
  Ref<SceneObject> buttonsParent;  // within a view that scrolls
  Ref<Button> closeButton;
  Ref<SceneObject> card, emptyNote;
  Ref<Label> emptyText;
  bool displayEventQuantity = true;

  void OnClose(bool eventClicked);

  void OnCreated() override;
  void OnEnabled() override;
  void OnLateUpdate() override;
  void OnDisabled() override;

 private:
  void FitToRows();

  int rowsShown_ = -1;
  bool leftForEvent_ = false;
};

/*
 * Attaches to its button when created; a tap runs the action first and closes the window only
 * afterwards.
 */
#include "ui/windows/backdrop/PanelryClickableMask.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

DESCRIBE(PanelryClickableMask, Popup) {
  REQUIRED(button);
}

void PanelryClickableMask::OnCreated() {
  button->clicked.Add(this, &PanelryClickableMask::OnClick);
}

void PanelryClickableMask::OnClick() {
  if (!OnClickAction) return;
  Guard::Call(OnClickAction);
  Close();
}

#include "ui/windows/backdrop/PanelryClickableMask.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(PanelryClickableMask, Component) {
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

void PanelryClickableMask::Close() {
  KVQWindow::CloseWindow(object());
}

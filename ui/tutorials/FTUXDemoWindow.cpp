/*
 * Remembers the demo window last enabled; a window being disabled clears only its own entry.
 */
#include "ui/tutorials/FTUXDemoWindow.h"

#include "engine/scene/Type.h"

DESCRIBE(FTUXDemoWindow, Component) {}

static Ref<FTUXDemoWindow> shown;

FTUXDemoWindow* FTUXDemoWindow::Shown() {
  return shown;
}

void FTUXDemoWindow::OnEnabled() {
  shown = this;
}

void FTUXDemoWindow::OnDisabled() {
  if (Shown() == this) shown = nullptr;
}

/*
 * Passes the window on when it is enabled and null when it is disabled, and skips both while no
 * WGFTUXManager exists.
 */
#include "words/tutorials/FTUXDemoWindow.h"

#include "engine/scene/Type.h"
#include "words/tutorials/WGFTUXManager.h"

static const auto described = Describe<FTUXDemoWindow, Component>("FTUXDemoWindow");

static void Register(FTUXDemoWindow* window) {
  if (auto* const manager = WGFTUXManager::Instance()) manager->currDemoWindow = window;
}

void FTUXDemoWindow::OnEnabled() {
  Register(this);
}

void FTUXDemoWindow::OnDisabled() {
  Register(nullptr);
}

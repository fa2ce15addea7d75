#include "ui/windows/WGGameSceneFlyoutProxy.h"

#include "engine/scene/Type.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGGameSceneFlyoutProxy, Component) {}

void WGGameSceneFlyoutProxy::Close() {
  KVQWindow::CloseWindow(object());
}

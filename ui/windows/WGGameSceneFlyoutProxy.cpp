#include "ui/windows/WGGameSceneFlyoutProxy.h"

#include "engine/scene/Type.h"
#include "ui/windows/KVQWindow.h"

static const auto described = Describe<WGGameSceneFlyoutProxy, Component>("WGGameSceneFlyoutProxy");

void WGGameSceneFlyoutProxy::Close() {
  KVQWindow::CloseWindow(object());
}

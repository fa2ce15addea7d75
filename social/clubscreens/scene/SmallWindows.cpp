/*
 * Describes three small windows to the engine; only the help window acts, closing itself by its
 * button.
 */
#include "social/clubscreens/scene/SmallWindows.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesError_Window, WGMessagePopup) {}
DESCRIBE(Profile_Window, Component) {}
DESCRIBE(LeaguesHelp_Window, Component) {
  REQUIRED(closeButton);
}

void LeaguesHelp_Window::OnStart() {
  // The whole object closes, not just this component.
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
}

}  // namespace KVQ::Social::Leagues

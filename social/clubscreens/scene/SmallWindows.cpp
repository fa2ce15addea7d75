#include "social/clubscreens/scene/SmallWindows.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Social::Leagues {

static const auto describedError =
    Describe<LeaguesError_Window, WGMessagePopup>("LeaguesError_Window");
static const auto describedProfile = Describe<Profile_Window, Component>("Profile_Window");
static const auto describedHelp = Describe<LeaguesHelp_Window, Component>("LeaguesHelp_Window")
                                      .Required("closeButton", &LeaguesHelp_Window::closeButton);

void LeaguesHelp_Window::OnStart() {
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
}

}  // namespace KVQ::Social::Leagues

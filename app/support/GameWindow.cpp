/*
 * Puts the game's name in the title and renders a copy of the icon template into a square picture
 * for the window.
 */
#include "app/support/GameWindow.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "common/resources/WGResources.h"
#include "engine/data/Text.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Camera.h"
#include "engine/ui/graphics/Label.h"

void GameWindow::ShowNameAndIcon() {
  constexpr int kPixels = 128;
  Renderer* const renderer = Renderer::current();
  // Without a visible window there is nothing to show.
  if (!renderer || renderer->hidden()) return;
  const std::string& name = App::Configuration()->appConfig->gameName;
  renderer->SetTitle(name);

  SceneObject* const icon = SceneObject::Copy(WGResources::Load<SceneObject>("Icons/AppIcon"));
  if (!icon) return;
  // The check for an empty name also protects front(), which needs at least one letter.
  if (SceneObject* const initial = icon->FindBelow("Initial"); initial && !name.empty())
    initial->Get<Label>()->SetText(Letters(name).front());
  renderer->SetIcon(renderer->Read(*icon->Add<Camera>()->Snapshot(icon, kPixels, kPixels)));
  icon->Destroy();
}

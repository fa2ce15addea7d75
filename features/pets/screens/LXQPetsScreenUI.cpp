/*
 * Opens the pets' scene over the present one, steps back within it and closes it, and registers
 * the pets' window with its manager and route. Opening does nothing without a pets manager.
 */
#include "features/pets/screens/LXQPetsScreenUI.h"

#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/PetsScreenMain.h"
#include "ui/windows/DescribeWindowManager.h"

static const auto described = DescribeWindowManager<LXQPetsWindowManager, LXQPetsWindow>(
    "LXQPetsWindowManager", "LXQPetsWindow");
static const WindowRoute route(kPetGames, WindowRoutes::Windows(), 60, LXQPetsWindowManager::Host);
DESCRIBE(WGPetsScreenProxy, Component) {
  FUNCTIONS(ShowPetsMainScreen, Close);
}

void LXQPetsScreenUI::ShowMainScreen(LXQPet* highlightPet) {
  if (!LXQPetsManager::Instance()) return;
  // The pointer is captured by value, so the callback may run after this function has returned;
  // the pet itself must still exist then.
  OverlayScene::Open(SceneType::Pets, [highlightPet](OverlayScene& scene) {
    if (auto* const screen = scene.ShowScreen<PetsScreenMain>()) screen->Refresh(highlightPet);
  });
}

void LXQPetsScreenUI::BackButtonPressed() {
  // With no pets' scene open there is nothing to step back in, and the call is ignored.
  if (OverlayScene* const scene = OverlayScene::Find(SceneType::Pets)) scene->Back();
}

void LXQPetsScreenUI::Exit() {
  OverlayScene::Close(SceneType::Pets);
}

/*
 * Opens and closes the library as an overlay scene and keeps the action to run when it closes.
 * That action is shared by all the static methods: ShowTheLibrary stores it, the scene's close
 * handler takes it out and runs it, and ForceTheLibraryClose throws it away first. The main canvas
 * can be hidden while another screen covers it.
 */
#include "features/library/screens/TheLibraryUI.h"

#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/screens/TheLibraryCollectionScreen.h"
#include "features/library/screens/TheLibraryMainScreen.h"
#include "ui/windows/DescribeWindowManager.h"

DESCRIBE(TheLibraryUI, Component) {
  REQUIRED(mainUICanvas);
}
// This object and the route below are set up during static initialisation, before any method here
// is called.
static const auto describedWindows = DescribeWindowManager<LibraryWindowManager, LibraryWindow>(
    "LibraryWindowManager", "LibraryWindow");
static const WindowRoute route(kLibraryGames, WindowRoutes::Windows(), 40,
                               LibraryWindowManager::Host);

static Action& OnCloseAction = PerWorld();

// The library stays locked until the first book of levels is finished.
bool TheLibraryUI::IsUnlocked() {
  return TheLibraryLogic::LifetimeBooksEarned() > 0;
}

void TheLibraryUI::ShowTheLibrary(Action onCloseAction) {
  if (!IsUnlocked()) return;
  // The action is moved out before it runs, so it can open the library again and store a new one
  // without that being wiped afterwards.
  const bool opens = OverlayScene::Open(
      SceneType::Library, [](OverlayScene& scene) { scene.ShowScreen<TheLibraryMainScreen>(); },
      [] { std::exchange(OnCloseAction, {})(); });
  if (!opens) return;
  // Stored only once opening has succeeded; a refused call leaves an earlier action and the access
  // count untouched.
  OnCloseAction = std::move(onCloseAction);
  ++TheLibraryLogic::LibraryAccessed;
}

void TheLibraryUI::ShowTheLibraryCollection(const std::string& collectionName,
                                            bool trackLibraryAccessed) {
  OverlayScene::Open(SceneType::Library, [collectionName](OverlayScene& scene) {
    if (auto* const screen = scene.ShowScreen<TheLibraryCollectionScreen>())
      screen->Setup(collectionName);
  });
  // The flag adds 1 or 0 to the count.
  TheLibraryLogic::LibraryAccessed += trackLibraryAccessed;
}

void TheLibraryUI::BackButtonPressed() {
  Get<OverlayScene>()->Back();
}

void TheLibraryUI::HandleTheLibraryClose() {
  OverlayScene::Close(SceneType::Library);
}

void TheLibraryUI::ForceTheLibraryClose() {
  // Has to come before the closing, whose handler would otherwise run the action.
  OnCloseAction = {};
  HandleTheLibraryClose();
}

void TheLibraryUI::HideMainUICanvas() {
  // Does nothing without a library, since the screens that call this can also be opened outside
  // it.
  if (Instance()) Instance()->mainUICanvas->SetVisible(false);
}

void TheLibraryUI::ShowMainUICanvas() {
  if (Instance()) Instance()->mainUICanvas->SetVisible(true);
}

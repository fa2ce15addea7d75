#include "features/library/screens/TheLibraryUI.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/screens/TheLibraryCollectionScreen.h"
#include "features/library/screens/TheLibraryMainScreen.h"
#include "ui/windows/DescribeWindowManager.h"

using This = TheLibraryUI;
static const auto described =
    Describe<This, Component>("TheLibraryUI").Required("mainUICanvas", &This::mainUICanvas);
static const auto describedWindows = DescribeWindowManager<LibraryWindowManager, LibraryWindow>(
    "LibraryWindowManager", "LibraryWindow");
static const WindowRoute route(kWordGames, WindowRoutes::Windows(), 40, LibraryWindowManager::Host);

static Action OnCloseAction;
static const ResetWith reset([] { OnCloseAction = {}; });

bool This::IsUnlocked() {
  return MetaGame().supportsLibrary() && TheLibraryLogic::LifetimeBooksEarned() > 0;
}

void This::ShowTheLibrary(Action onCloseAction) {
  if (!IsUnlocked()) return;
  const bool opens = OverlayScene::Open(
      SceneType::Library, [](OverlayScene& scene) { scene.ShowScreen<TheLibraryMainScreen>(); },
      [] { std::exchange(OnCloseAction, {})(); });
  if (!opens) return;
  OnCloseAction = std::move(onCloseAction);
  ++TheLibraryLogic::LibraryAccessed;
}

void This::ShowTheLibraryCollection(const std::string& collectionName, bool trackLibraryAccessed) {
  OverlayScene::Open(SceneType::Library, [collectionName](OverlayScene& scene) {
    if (auto* const screen = scene.ShowScreen<TheLibraryCollectionScreen>())
      screen->Setup(collectionName);
  });
  TheLibraryLogic::LibraryAccessed += trackLibraryAccessed;
}

void This::BackButtonPressed() {
  Get<OverlayScene>()->Back();
}

void This::HandleTheLibraryClose() {
  OverlayScene::Close(SceneType::Library);
}

void This::ForceTheLibraryClose() {
  OnCloseAction = {};
  HandleTheLibraryClose();
}

void This::HideMainUICanvas() {
  if (Instance()) Instance()->mainUICanvas->SetVisible(false);
}

void This::ShowMainUICanvas() {
  if (Instance()) Instance()->mainUICanvas->SetVisible(true);
}

#include "economy/store/GameStoreManager.h"

#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/store/GameStoreUI.h"
#include "ui/overlay/OverlayScene.h"

DESCRIBE(GameStoreManager, Component) {}

static const Step givesWay(kAllGames, BehaviorHooks::Get().sceneWillLoad, 10, [] {
  if (OverlayScene::IsOpen(SceneType::Store)) GameStoreUI::ForceClose();
});

void GameStoreManager::ShowStore(std::string_view categoryFocus, StoreClosed storeCloseCallback) {
  if (!categoryFocus.empty()) StoreCategoryFocus = categoryFocus;
  const StoreClosed earlier = std::exchange(currentStoreCloseCallback, storeCloseCallback);
  const bool opens =
      OverlayScene::IsOpen(SceneType::Store) ||
      OverlayScene::Open(SceneType::Store, {}, {this, &GameStoreManager::OnSceneGone});
  if (earlier != storeCloseCallback) earlier(false, false);
  if (!opens) OnSceneGone();
}

// Closed for the scene below, which stands and waits for the player, or with it.
void GameStoreManager::OnSceneGone() {
  HandleStoreClose(false, true, MetaGame().IsLoadingScene());
}

// The scene goes first, so that what the callback opens belongs to the one below.
void GameStoreManager::HandleStoreClose(bool purchased, bool runCallbacks, bool forceClose) {
  const StoreClosed callback = std::exchange(currentStoreCloseCallback, {});
  StoreCategoryFocus.clear();
  OverlayScene::Close(SceneType::Store);
  if (runCallbacks) callback(purchased, forceClose);
}

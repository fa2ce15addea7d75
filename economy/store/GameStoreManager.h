#pragma once
// Lays the store over the living scene, takes it away again, and tells whoever opened it whether
// something was bought. Most callers go through WGStoreProxy, which waits for its turn.

#include "app/KestrelSingleton.h"
#include "engine/scene/World.h"

#include <string>
#include <string_view>

class GameStoreManager : public KestrelSingletonSelfGenerating<GameStoreManager> {
 public:
  using StoreClosed = Callback<void(bool purchased, bool forcedClose)>;

  // Title of the category at which the store begins; forgotten when it closes.
  static inline std::string& StoreCategoryFocus = PerWorld();

  // An empty focus keeps the one that is set. While the store is there or on its way, only the
  // callback changes, and the earlier one hears that nothing was bought.
  void ShowStore(std::string_view categoryFocus, StoreClosed storeCloseCallback = {});
  void HandleStoreClose(bool purchased, bool runCallbacks, bool forceClose);

  void OnCreated() override { object()->Survive(); }

 private:
  void OnSceneGone();

  StoreClosed currentStoreCloseCallback;
};

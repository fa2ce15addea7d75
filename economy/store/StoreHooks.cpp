/*
 * Makes the hooks on first use and never deletes them, so they outlast other statics.
 */
#include "economy/store/StoreHooks.h"

StoreHooks& StoreHooks::Get() {
  static auto& hooks = *new StoreHooks;
  return hooks;
}

static const StoreHooks& storeHooks = StoreHooks::Get();

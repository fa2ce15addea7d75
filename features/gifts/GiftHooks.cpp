/*
 * Builds the shared hooks at the first call and never deletes them.
 */
#include "features/gifts/GiftHooks.h"

GiftHooks& GiftHooks::Get() {
  static auto& hooks = *new GiftHooks;
  return hooks;
}

#include "features/gifts/GiftHooks.h"

#include "app/behavior/MetaGameBehavior.h"

GiftHooks& GiftHooks::Get() {
  static auto& hooks = *new GiftHooks;
  return hooks;
}

const GiftHooks::Pets* GiftHooks::PetsOfThisGame() const {
  return MetaGame().supportsPets() ? pets() : nullptr;
}

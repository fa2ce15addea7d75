/*
 * Lists each app component with App for as long as it lives, and keeps the registered component
 * types sorted by place.
 */
#include "app/AppComponent.h"

#include "app/App.h"

#include <algorithm>

static std::vector<AppComponentType>& Types() {
  // Made on first use and never deleted, so it can be used while other statics are being set up or
  // destroyed.
  static auto& types = *new std::vector<AppComponentType>;
  return types;
}

AppComponent::AppComponent(std::string_view gameName, std::string_view receiver)
    : GAME_OBJECT_NAME(receiver), gameName(gameName) {
  App::AddComponent(this);
}

AppComponent::~AppComponent() {
  App::RemoveComponent(this);
}

const std::vector<AppComponentType>& AppComponentType::All() {
  return Types();
}

void AppComponentType::Register(const AppComponentType& type) {
  // A type goes behind those of equal place, so equals keep the order in which they registered.
  Types().insert(std::ranges::upper_bound(Types(), type.place, {}, &AppComponentType::place), type);
}

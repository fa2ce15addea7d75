#include "app/AppComponent.h"

#include "app/App.h"

#include <algorithm>

static std::vector<AppComponentType>& Types() {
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
  const auto later = [&](const AppComponentType& other) { return other.place > type.place; };
  Types().insert(std::find_if(Types().begin(), Types().end(), later), type);
}

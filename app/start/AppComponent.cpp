/*
 * Construction adds the service to the app's components, and destruction takes it out again.
 */
#include "app/start/AppComponent.h"

#include "app/App.h"

AppComponent::AppComponent(std::string_view gameName, std::string_view receiver)
    : GAME_OBJECT_NAME(receiver), gameName(gameName) {
  App::AddComponent(this);
}

AppComponent::~AppComponent() {
  App::RemoveComponent(this);
}

/*
 * Sends a won thing off the board, to the button that stands for its owner if there is one and by
 * the plain CellThing exit if not; landed follows either way.
 */
#include "events/board/FlyingThing.h"

#include "common/effects/GenericMovingObject.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Canvas.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "ui/audio/Play.h"

DESCRIBE(FlyingThing, CellThing) {
  REQUIRED(flight);
}

std::string FlyingThing::Look(std::string_view name) {
  return Resources::PathOf(MoldkitLoader::LoadMoldkit("Events", name));
}

Routine FlyingThing::FlyAway() {
  if (SceneObject* const button = WGEventButton_Game::AnchorFor(owner())) {
    PlaySound("Progress Update");
    flight->itemGroup->GetOrAdd<Canvas>()->SetOrder(1);
    flight->Init(button);
    flight->Collect();
    // Arrival is read from the flying object going inactive.
    co_await While([this] { return flight->object()->active(); });
  } else {
    co_await CellThing::FlyAway();
  }
  landed();
}

/*
 * Turns a button into a spot that opens on a press: it shows the opened sprite, locks the button
 * and passes itself to the subscribed handlers.
 */
#include "games/restaurant/building/RaidXSpotButton.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"

namespace Larderlux {

DESCRIBE(RaidXSpotButton, Component) {
  REQUIRED(buttonGraphic, normalSprite, openedSprite, coinSpawnPoint, button);
}

void RaidXSpotButton::OnCreated() {
  button->clicked.Add(this, &RaidXSpotButton::OnClicked);
}

bool RaidXSpotButton::Interactable() const {
  return button->interactable();
}

void RaidXSpotButton::SetInteractable(bool interactable) {
  button->SetInteractable(interactable);
}

void RaidXSpotButton::Initialize(int id, Callback<void(RaidXSpotButton*)> handler) {
  // Only the sprite is reset here; a spot locked by an earlier press stays locked until
  // SetInteractable.
  SpotId = id;
  onButtonClicked.Add(this, [handler](RaidXSpotButton* spot) { handler(spot); });
  buttonGraphic->SetSprite(normalSprite);
}

void RaidXSpotButton::OnClicked() {
  buttonGraphic->SetSprite(openedSprite);
  SetInteractable(false);
  onButtonClicked(this);
}

}  // namespace Larderlux

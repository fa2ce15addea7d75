#include "games/restaurant/building/RaidXSpotButton.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"

namespace Larderlux {

using This = RaidXSpotButton;
static const auto described = Describe<This, Component>("RaidXSpotButton")
                                  .Required("buttonGraphic", &This::buttonGraphic)
                                  .Required("normalSprite", &This::normalSprite)
                                  .Required("openedSprite", &This::openedSprite)
                                  .Required("coinSpawnPoint", &This::coinSpawnPoint)
                                  .Required("button", &This::button);

void This::OnCreated() {
  button->clicked.Add(this, &This::OnClicked);
}

::Button* This::Button() const {
  return button.get();
}

bool This::Interactable() const {
  return button->interactable();
}

void This::SetInteractable(bool interactable) {
  button->SetInteractable(interactable);
}

void This::Initialize(int id, Callback<void(RaidXSpotButton*)> handler) {
  SpotId = id;
  onButtonClicked.Add(this, [handler](RaidXSpotButton* spot) { handler(spot); });
  buttonGraphic->SetSprite(normalSprite);
}

void This::OnClicked() {
  buttonGraphic->SetSprite(openedSprite);
  SetInteractable(false);
  onButtonClicked(this);
}

}  // namespace Larderlux

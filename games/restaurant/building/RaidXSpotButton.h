#pragma once
// A place in a restaurant where a raider may look for coins: a covered dish. Hidden until the raid
// screen offers it.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

namespace Larderlux {

class RaidXSpotButton : public Component {
 public:
  Ref<Image> buttonGraphic;
  SpriteRef normalSprite, openedSprite;
  Ref<SceneObject> coinSpawnPoint;
  Ref<::Button> button;
  Event<RaidXSpotButton*> onButtonClicked;
  int SpotId = 0;

  ::Button* Button() const { return button.get(); }
  SceneObject* CoinSpawnPoint() const { return coinSpawnPoint.get(); }
  bool Interactable() const;
  void SetInteractable(bool interactable);
  void Initialize(int id, Callback<void(RaidXSpotButton*)> handler);  // handlers add up
  void OnClicked();

  void OnCreated() override;
};

}  // namespace Larderlux

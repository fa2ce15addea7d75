#pragma once
// Announces a zoo tile that was just won. It lies over the calendar, as a part of that window.

#include "engine/scene/Component.h"

struct ZooTile;

class WGZooTileRewardPopup : public Component {
 public:
  Ref<Image> tileImage;
  Ref<Label> tileName, description;
  Ref<Button> collectButton;
  Action OnZooTileRewardCollected;

  void Setup(const ZooTile& tile);
  void OnRewardCollected();
  void Close() { object()->SetActive(false); }

  void OnCreated() override;
  void OnEnabled() override;
};

#pragma once
// Tells something about a collected animal, for a moment or until the next tap.

#include "engine/scene/Component.h"

struct ZooTile;

class WGDailyChallengeFunFact : public Component {
 public:
  static constexpr float FLYOUT_DURATION = 3;  // seconds

  Ref<Image> animalIcon;
  Ref<Label> funFactText;

  void ShowFunFact(const ZooTile& info);
  void HideFunFact() { object()->SetActive(false); }

  void OnEnabled() override;
  void OnDisabled() override;
};

#pragma once
// Nothing uses this yet. A plain label that counts up to the player's golden apples.

#include "engine/scene/Component.h"

class TweenCoinsText;

namespace Trellisk {

class WGStarsBalance : public Component {
 public:
  bool listenForUpdate = false;  // counts again whenever they change
  Ref<TweenCoinsText> balanceText;

  void Init(int initialStars);  // at once
  void OnStarsChanged();

  void OnCreated() override;
  void OnEnabled() override { OnStarsChanged(); }
};

}  // namespace Trellisk

#pragma once
// The events on the slot screen: a button for each, the bar of the one that counts points, and the
// flight of points to it.

#include "engine/ui/Sprites.h"
#include "games/restaurant/hud/ALDQUIController.h"

namespace Larderlux {

class LDQEventIconListPanel;
class LDQEventPointsGainAnimator;
class LDQEventProgressBar;

class LDQEventUIController : public ALDQUIController {
 public:
  static LDQEventUIController* Instance();  // none away from the slot screen

  Ref<LDQEventIconListPanel> eventListPanel;
  Ref<LDQEventProgressBar> eventProgressBar;
  Ref<LDQEventPointsGainAnimator> pointsGainedAnimator;
  SpriteRef iconAttackMadness, iconRaidMadness, iconHotNSpicy, iconRestaurantMaster;

  SpriteRef IconOf(std::string_view eventType) const;
  void QueuePointGainAnimation(int qty, Action onAnimationComplete, bool onlyAnimateProgressBar);

  void OnCreated() override;
  void OnEnabled() override;
  void UpdateDisplay();
};

}  // namespace Larderlux

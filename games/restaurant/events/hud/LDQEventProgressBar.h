#pragma once
// The bar above the slot machine: the points of the first event that counts any, towards its next
// reward. A tap opens that event.

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"
#include "games/restaurant/hud/ALDQUIController.h"

class PanelryNetworkedButton;
class WGEventHandler;

namespace Larderlux {

class LDQEventProgressBar : public ALDQUIController {
 public:
  Ref<Slider> progressSlider;  // all else stands on it
  Ref<Image> pointIconImage, rewardIconImage;
  Ref<Label> pointGainedText, rewardAmountText, meterFillLabel;
  Ref<PanelryNetworkedButton> button;
  SpriteRef iconCoins, iconSpins;

  std::string EventType() const;  // empty while none is shown
  bool filling() const { return fill_.active(); }

  void UpdateDisplay();
  void UpdateValue(bool animated);
  void SetValue(int pointsCollected, int pointsRequired, bool animated);
  void SetPointsGainText(int value);  // "+5", which runs down while the bar fills
  void OnButtonClicked(bool connected);

  void OnCreated() override;

 private:
  void SetShare(float share);
  void ShowGain(int value);
  void ShowCount(int collected, int required);

  Ref<WGEventHandler> eventHandler;
  std::string currDisplayEventType;
  int currPointsGainTextValue = 0;
  int currDisplayPointsCollected = -1, currDisplayPointsRequired = -1;
  Tween fill_;
};

}  // namespace Larderlux
